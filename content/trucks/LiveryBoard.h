#pragma once

#include "content/liveries/Motifs.h"
#include "content/liveries/Paths.h"
#include "content/shapes/Palette.h"

#include <string>

// A part of a truck's picture, painted in metres from its lower left corner. Flank knows how to
// fill outlines, but measures them on a bus.
class Board {
public:
    Board(int2 pixels, float2 metres, const Ink& ground);

    void Fill(Path path, const Ink& ink);
    void CopyInto(PictureData& picture, int2 corner) &&;

private:
    float2 OnBus(float2 metres) const { return float2(0, FlankSill) + metres * scale; }
    Ink OnBus(Ink ink) const;

    const int2 pixels;
    const float2 scale;
    Flank flank;
};

// Half the nose, the left door and the back of a cab; the side of a bed; and its tail. The foot of
// the tail stays dark and calm: a saying stands there.
constexpr float2 CabSize{2.9f, 1.8f}, SideSize{4.4f, 1.25f}, TailSize{2.1f, 1.25f};
constexpr float Door = 0.82f;  // where the flank of the cab begins
constexpr float TailFoot = 0.36f;

Path Rectangle(float2 from, float2 to);
// A frame of that width inside the edge of a board.
void Frame(Board& board, float2 size, float inset, float width, const Ink& ink);
void Palm(Board& board, float2 foot, float height, const Ink& ink);
// Clouds, waves or hills: a line that swings about a height, and all below it.
Path Swinging(float width, float height, float swing, float length, float phase);

struct TruckLivery {
    std::string name;
    uint32_t plain, banner;
    Ink cabGround, sideGround, tailGround;
    void (*cab)(Board& board);
    void (*side)(Board& board);
    void (*tail)(Board& board);
};
std::vector<TruckLivery> RoadLiveries();  // of firms, and of the coast
std::vector<TruckLivery>
FolkLiveries();  // as painters by the roadside do them, with brush and ladder
