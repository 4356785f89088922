#pragma once

#include "engine/objects/Object.h"

#include <optional>
#include <span>

// The seats in the terminal: three rows of two blocks, with an aisle between them that leads to the
// door. All look west, to the ticket counter.
class LoungeSeats {
public:
    static constexpr int Rows = 3, SeatsInRow = 18;
    static float3 SeatAt(float3 middle, int row, int number);  // from south to north

    // `held` are places of people who never get up.
    LoungeSeats(float3 middle, std::span<const float3> held);

    struct Seat {
        float3 place;
        std::shared_ptr<void> taken;  // for as long as somebody keeps this
    };
    // Any free one, if possible one that can be reached without stepping over feet.
    std::optional<Seat> Take();
    // From the aisle along the row, past nobody if that is possible.
    std::vector<float3> WayTo(float3 seat) const;
    size_t Count() const { return seats.size(); }

private:
    struct Place {
        float3 place;
        bool held = false;
        std::weak_ptr<void> taken;
        bool Free() const { return !held && taken.expired(); }
    };
    // Whether others sit between this seat and the aisle, or the wall.
    bool Shut(float3 seat, bool fromAisle) const;

    float3 middle;
    std::vector<Place> seats;
};
