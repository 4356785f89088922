#pragma once

#include "engine/objects/Object.h"

#include <string>
#include <vector>

struct CarWashSaveData;

// The album of all cars that were washed, and of what they were covered with. Each pair counts
// once, and a car that came with every kind of dirt brings a bonus once.
class CarWashAlbum : public Component {
public:
    int Found() const;
    bool Has(const std::string& car, int dirt) const;
    // The record marks a paid bonus by the car's place among all that come here.
    void Enter(const std::string& car, int dirt, const std::vector<std::string>& cars);

private:
    CarWashSaveData& Data() const;
    bool IsWholeRow(const std::string& car) const;
};
