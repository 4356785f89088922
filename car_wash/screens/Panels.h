#pragma once

#include "car_wash/screens/WashPanel.h"

class ForecourtManager;

// All that can be opened over the place or the office. Each shows the business that it is given:
// see Premises.h.
WashPanel& AddUpgradePanel(Box& screen, const Object& business);
WashPanel& AddAssetPanel(Box& screen, const Object& business);
WashPanel& AddBillsPanel(Box& screen, const Object& business);
WashPanel& AddMarketingPanel(Box& screen, const Object& business);
WashPanel& AddReportPanel(Box& screen, const Object& business);
WashPanel& AddAlbumPanel(
    Box& screen, const Object& business, const std::vector<std::string>& carNames);
WashPanel& AddMachinesPanel(Box& screen, ForecourtManager& forecourt);
WashPanel& AddSettingsPanel(Box& screen, const Object& business, std::function<void()> rename);
WashPanel& AddNamePanel(Box& screen, const Object& business);
WashPanel& AddLostRecordPanel(Box& screen, const Object& business);
WashPanel& AddCashOffer(Box& screen, const Object& business);  // opens when the business asks
