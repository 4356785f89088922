#pragma once

#include "car_wash/business/CarWashBrand.h"
#include "engine/base/Text.h"
#include "engine/canvas/WorldText.h"

// Bears the name of the business, on one line or with each word below the last.
class WashSign : public Component {
public:
    Ref<Object> business;
    bool stacked = false;

    void OnStart() override {
        auto& brand = *business->Get<CarWashBrand>();
        Write(brand.Name());
        renamed = brand.OnChanged.Listen([this](const std::string& name) { Write(name); });
    }

private:
    void Write(const std::string& name) {
        Get<WorldText>()->Set(stacked ? ReplaceAll(name, " ", "\n") : name);
    }

    Subscription renamed;
};
