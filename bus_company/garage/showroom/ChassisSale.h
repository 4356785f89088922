#pragma once

#include "bus_company/garage/showroom/Showroom.h"

struct ChassisDef;

// The dealer's chassis, one after the other. The company's screens take the order for the body.
class ChassisSale : public Sale {
public:
    void Enter() override;
    Offer Now() override;
    void Fill(Box& room) override;
    void Step(int direction) override;
    void Press() override;

    // Also for whoever builds a whole bus.
    static void Tables(Box& room, const ChassisDef& chassis, const CorvaSim& sim);

private:
    void Show();

    int number = 0;
};
