#include "bus_company/depot/passengers/LoungeSeats.h"

#include "engine/base/Random.h"

#include <algorithm>

LoungeSeats::LoungeSeats(float3 middle, std::span<const float3> held) {
    constexpr float BlockLength = 5.5f, FromAisle = 2.2f;
    constexpr int SeatsInBlock = 9;
    constexpr float Width = BlockLength / SeatsInBlock;
    for (float row : {0.6f, 2.1f, 3.6f}) {
        for (float block : {-FromAisle - BlockLength, FromAisle}) {
            for (int i = 0; i < SeatsInBlock; ++i) {
                const float3 place = middle + float3(row, 0, block + Width * (i + 0.5f));
                seats.push_back({place, std::ranges::any_of(held, [&](float3 other) {
                                     return std::abs(other.x - place.x) < 0.5f &&
                                            std::abs(other.z - place.z) < 0.6f * Width;
                                 })});
            }
        }
    }
}

std::optional<LoungeSeats::Seat> LoungeSeats::Take() {
    const int count = int(seats.size()), first = Random::Int(0, count - 1);
    for (int i = 0; i < count; ++i) {
        Place& each = seats[(first + i) % count];
        if (each.held || !each.taken.expired()) continue;
        const Seat seat{each.place, std::make_shared<char>()};
        each.taken = seat.taken;
        return seat;
    }
    return {};
}
