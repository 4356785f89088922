#pragma once

#include "bus_company/sim/records/Rupiah.h"

#include <functional>
#include <string>
#include <vector>

// Puts saves on the disk beside the frames, so that a slow disk never holds up the game. They go
// one after the other; of those that wait, only the newest is written.
namespace SaveWriter {

struct Order {
    std::string text;
    Rupiah cash = 0;  // becomes the shadow cash once the file is safe
    std::vector<std::function<void(bool written)>> tell;
};

void Write(Order order);
void Collect();  // each frame: tells how finished saves ended, and starts the next
void Finish();   // returns when everything is on the disk

}  // namespace SaveWriter
