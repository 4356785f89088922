#pragma once

#include "tools/autopilot/DemoAutoDriver.h"

#include <map>

// Where the seconds of a drive go, beside those that it would take at full speed.
class LostTime {
public:
    void Add(const DemoAutoDriver& driver, bool loading, float dt);
    std::string Text() const;  // the most first

private:
    std::map<std::string, float> seconds;
};
