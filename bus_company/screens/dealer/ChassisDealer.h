#pragma once

#include "bus_company/shell/Overlay.h"

struct ChassisDef;

// A new bus begins with a chassis: those for sale, those in stock, and the bodies being built.
class ChassisDealer : public OverlayPart {
public:
    void Fill(Box& body);  // a tab of the fleet screen
    void Catalogue();      // a dialog

    // From elsewhere, such as the garage: to the tab, and on to the order for one chassis or body.
    void OpenTab();
    void OpenFor(const std::string& model);
    void OrderBody(int stockUid, const std::string& model = "");

private:
    void Stock(ScrollView& list);
    void StockRow(ScrollView& list, const ChassisUnit& unit, const ChassisDef& chassis);
    void Orders(ScrollView& list);
    void SaleRow(ScrollView& list, const ChassisDef& chassis);
    void Looks(Box& row, float fromRight, const ChassisDef& chassis, int stockUid);
    void View(const ChassisDef& chassis);                   // on the garage's turntable
    void Details(const ChassisDef& chassis, int stockUid);  // -1: it is still for sale
    void Buy(const ChassisDef& chassis, const std::function<void()>& otherwise);

    std::string forBody;  // only what it fits on is for sale
};
