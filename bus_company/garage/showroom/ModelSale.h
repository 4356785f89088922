#pragma once

#include "bus_company/garage/showroom/Showroom.h"

// All bodies that there are, from the plainest to the finest. The company's screens take the order.
class ModelSale : public Sale {
public:
    void Enter() override;
    Offer Now() override;
    void Fill(Box& room) override;
    void Step(int direction) override;
    void Press() override;

    static Rupiah CheapestBuild(const BusModelDef& model);

private:
    void Modify();  // the company's latest bus of that kind
    const BusModelDef& Model() const { return *models[at]; }
    void Show();

    std::vector<const BusModelDef*> models;
    int at = 0;
};
