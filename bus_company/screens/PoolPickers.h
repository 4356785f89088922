#pragma once

#include "bus_company/shell/Overlay.h"

// Where a bus is bought to, or moved to.
class PoolPickers : public OverlayPart {
public:
    void PoolPicker(ScrollView& list);  // where bought buses go
    void PoolPicker(int busUid);
    void BuyPoolModal(const std::string& title, Rupiah price, std::function<void()> buy);

private:
    void Move(int busUid, const std::string& pool, Rupiah cost);
};
