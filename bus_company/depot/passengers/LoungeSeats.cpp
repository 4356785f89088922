/*
 * Lays out 54 seats around a middle point, lends out free ones and finds the way to them. Take
 * hands out a Seat with a token, of which the list keeps only a weak pointer, so a seat is free
 * again once the last copy of its token is gone. Shut tells who sits in the way, and both Take and
 * WayTo build on it.
 */
#include "bus_company/depot/passengers/LoungeSeats.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace {

constexpr float BlockLength = 5.5f, FromAisle = 2.2f;
constexpr int SeatsInBlock = LoungeSeats::SeatsInRow / 2;
constexpr float Width = BlockLength / SeatsInBlock;

}  // namespace

float3 LoungeSeats::SeatAt(float3 middle, int row, int number) {
    // A seat is 5.5 / 9 = 0.61 m wide. Number 0 lies at z -7.7 + 0.31 = -7.39, number 8 at -2.51,
    // and number 9, across the aisle, at 2.51.
    const float block = number < SeatsInBlock ? -FromAisle - BlockLength : FromAisle;
    return middle +
           float3(0.6f + 1.5f * float(row), 0, block + Width * (number % SeatsInBlock + 0.5f));
}

LoungeSeats::LoungeSeats(float3 middle, std::span<const float3> held) : middle(middle) {
    for (int i = 0; i < Rows * SeatsInRow; ++i) {
        const float3 place = SeatAt(middle, i / SeatsInRow, i % SeatsInRow);
        // 0.6 of a width is 0.37 m, more than half the distance between neighbours, so somebody
        // held midway between two seats blocks both.
        seats.push_back({place, std::ranges::any_of(held, [&](float3 other) {
                             return std::abs(other.x - place.x) < 0.5f &&
                                    std::abs(other.z - place.z) < 0.6f * Width;
                         })});
    }
}

std::optional<LoungeSeats::Seat> LoungeSeats::Take() {
    const int count = int(seats.size()), first = Random::Int(0, count - 1);
    // The first round skips seats shut in from both sides, the second takes whatever is free. Both
    // begin at the same random seat and wrap around.
    for (bool overFeet : {false, true}) {
        for (int i = 0; i < count; ++i) {
            Place& each = seats[(first + i) % count];
            if (!each.Free()) continue;
            if (!overFeet && Shut(each.place, true) && Shut(each.place, false)) continue;
            const Seat seat{each.place, std::make_shared<char>()};
            each.taken = seat.taken;
            return seat;
        }
    }
    return {};
}

bool LoungeSeats::Shut(float3 seat, bool fromAisle) const {
    const float own = seat.z - middle.z;
    return std::ranges::any_of(seats, [&](const Place& each) {
        const float other = each.place.z - middle.z;
        // Both places come from SeatAt, so the exact comparison of x finds the same row. The
        // product is positive only within one block, and the seat itself is left out.
        return !each.Free() && each.place.x == seat.x && own * other > 0 && own != other &&
               (std::abs(other) < std::abs(own)) == fromAisle;
    });
}

std::vector<float3> LoungeSeats::WayTo(float3 seat) const {
    constexpr float BeforeSeat = 0.75f, BeforeRows = -0.75f, AlongWall = 0.5f;  // metres
    const float row = seat.x - BeforeSeat;
    // The way round by the wall is taken only if it helps. With people on both sides, they come
    // from the aisle and step over feet.
    if (!Shut(seat, true) || Shut(seat, false))
        return {{row, middle.y, middle.z}, {row, middle.y, seat.z}};
    const float wall = FromAisle + BlockLength + AlongWall;
    const float z = middle.z + (seat.z > middle.z ? wall : -wall), x = middle.x + BeforeRows;
    return {{x, middle.y, middle.z}, {x, middle.y, z}, {row, middle.y, z}, {row, middle.y, seat.z}};
}
