#pragma once

#include "content/trains/Track.h"

// A loop of 8 km through a valley: along its southern edge and through a town to the east, round a
// wide bend, and back in the north. The second half is the first one turned round, so that it
// closes by itself.
namespace line {

constexpr float Length = 8000, Half = Length / 2;
constexpr float RailHeight = 1.2f;  // above the fields

float3 At(float metres);       // goes round
float MetresOf(float3 place);  // of the nearest place on it, to a few metres

// Where things stand along it. The road crosses both halves, and so does the river: on the way back
// a little aslant.
constexpr float Road = 1345, River = 785, RiverBack = 5912;
constexpr float RoadX = 0, RiverX = -560;  // from above; the middle of the loop is at 0

struct Station {
    const char* name;
    float stop;  // where locomotives stand
    bool large;
    int metresUp;
};
constexpr Station Stations[] = {
    {"Sukarasa", 1090, true, 84},
    {"Karangjati", 1890, false, 79},
    {"Telagasari", 5100, false, 91},
    {"Wanasari", 6600, false, 96},
};

// Round the loop to the next one.
constexpr float ToNext(size_t station) {
    const float from = Stations[station].stop;
    return station + 1 < std::size(Stations) ? Stations[station + 1].stop - from
                                             : Stations[0].stop + Length - from;
}

// A second track at the third station. A train may take either.
constexpr float SidingFrom = 4800, SidingTo = 5260, SidingAway = 4.6f, Turnout = 70;
float3 SidingAt(float metres);

// Straight through the middle of the valley runs the line of a sugar mill, from shed to shed.
constexpr float MillHalf = 795, MillShed = 95;
float3 MillLineAt(float metres);

float RiverMiddle(float z);  // its x there
constexpr float RiverHalf = 17, BankWidth = 10, WaterDepth = 2.6f;

float Away(float2 place);  // from the nearest rails

// All rails, cut into pieces.
struct Piece {
    Way way;
    float from, to;
    float3 Middle() const { return way((from + to) / 2); }
};
const std::vector<Piece>& Pieces();

}  // namespace line
