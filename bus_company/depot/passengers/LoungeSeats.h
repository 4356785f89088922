#pragma once

#include "engine/objects/Object.h"

#include <optional>
#include <span>

// The seats in the terminal: three rows of two blocks, with an aisle between them that leads to the
// door. All look west, to the ticket counter.
class LoungeSeats {
public:
    // `held` are places of people who never get up.
    LoungeSeats(float3 middle, std::span<const float3> held);

    struct Seat {
        float3 place;
        std::shared_ptr<void> taken;  // for as long as somebody keeps this
    };
    std::optional<Seat> Take();  // any free one
    size_t Count() const { return seats.size(); }

private:
    struct Place {
        float3 place;
        bool held = false;
        std::weak_ptr<void> taken;
    };
    std::vector<Place> seats;
};
