#pragma once

#include "bus_company/shell/CorvaUI.h"

// The pages of the development screen. Each fills the area below its tabs.
void MainPoolPage(CorvaUI& ui, Box& area);
void BranchesPage(CorvaUI& ui, Box& area);
void RestStopsPage(CorvaUI& ui, Box& area);
void TargetsPage(CorvaUI& ui, Box& area);

// At the right end of a row, so far from the edge: shows the place in the world. Nothing where the
// world can't be shown.
void AddViewButton(CorvaUI& ui, Box& row, float fromRight, const std::string& place);
