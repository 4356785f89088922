#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <string>

// The name over the door, which the player gives at the first start.
class CarWashBrand : public Component {
public:
    static constexpr const char* defaultName = "MY CAR WASH";
    static constexpr int maxLength = 20;

    Event<const std::string&> OnChanged;

    bool Named() const;
    std::string Name() const;
    static std::string Clean(const std::string& typed);  // as it can stand on a sign
    bool Confirm(const std::string& typed);              // false if nothing is left of it
};
