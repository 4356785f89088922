#pragma once

#include "bus_company/shell/Overlay.h"

// The pages of the development screen. Each fills the area below its tabs.
void MainPoolPage(Overlay& ui, Box& area);
void BranchesPage(Overlay& ui, Box& area, std::string& island);
void RestStopsPage(Overlay& ui, Box& area);
void TargetsPage(Overlay& ui, Box& area);

std::string OfficeCost(Rupiah perDay);  // so that nobody takes on more than his buses earn

// At the right end of a row, so far from the edge: shows the place in the world. Nothing where the
// world can't be shown.
void AddViewButton(Overlay& ui, Box& row, float fromRight, const std::string& place);
