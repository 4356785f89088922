#include "content/trucks/LiveryBoard.h"

#include "content/shapes/Shape.h"
#include "engine/pictures/Shrink.h"

#include <algorithm>

Board::Board(int2 pixels, float2 metres, const Ink& ground)
    : pixels(pixels), scale(float2(FlankEnd, FlankTop - FlankSill) / metres),
      flank(std::max(pixels.x, pixels.y * 2), OnBus(ground)) {}

Ink Board::OnBus(Ink ink) const {
    ink.begin = OnBus(ink.begin);
    ink.end = OnBus(ink.end);
    return ink;
}

void Board::Fill(Path path, const Ink& ink) {
    for (float2& point : path)
        point = OnBus(point);
    flank.Fill(path, OnBus(ink));
}

void Board::CopyInto(PictureData& picture, int2 corner) && {
    PictureData painted = std::move(flank).BothSides();
    painted.height /= 2;  // above is the mirror image
    painted.pixels.resize(size_t(painted.width) * painted.height);
    painted = Shrunk(painted, pixels.x, pixels.y);
    for (int y = 0; y < pixels.y; ++y)
        std::copy_n(&painted.At(0, y), pixels.x, &picture.At(corner.x, corner.y + y));
}

Path Rectangle(float2 from, float2 to) {
    return {from, {to.x, from.y}, to, {from.x, to.y}};
}

void Frame(Board& board, float2 size, float inset, float width, const Ink& ink) {
    const float2 low(inset), high = size - inset;
    board.Fill(Rectangle(low, {high.x, low.y + width}), ink);
    board.Fill(Rectangle({low.x, high.y - width}, high), ink);
    board.Fill(Rectangle(low, {low.x + width, high.y}), ink);
    board.Fill(Rectangle({high.x - width, low.y}, high), ink);
}

void Palm(Board& board, float2 foot, float height, const Ink& ink) {
    const float2 top = foot + float2(0.16f, 1) * height;
    board.Fill(Stroke({{foot, 0.06f * height},
                   {foot + float2(0.03f, 0.5f) * height, 0.04f * height}, {top, 0.025f * height}}),
        ink);
    for (int i = 0; i < 8; ++i) {
        const float turn = glm::radians(-35.0f + float(i) * 36), reach = 0.42f * height;
        const float2 out = float2(std::cos(turn), 0.75f * std::sin(turn)) * reach;
        board.Fill(Stroke({{top, 0.02f * height},
                       {top + out * 0.5f + float2(0, 0.07f * height), 0.09f * height},
                       {top + out - float2(0, 0.1f * height), 0}}),
            ink);
    }
}

Path Swinging(float width, float height, float swing, float length, float phase) {
    Path path{{width, 0}, {0, 0}};
    for (float x = 0; x < width + 0.05f; x += 0.05f)
        path.push_back(
            {std::min(x, width), height + swing * std::sin(x / length * 2 * Pi + phase)});
    return path;
}
