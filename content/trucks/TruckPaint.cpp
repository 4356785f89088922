#include "content/trucks/TruckPaint.h"

#include "content/shapes/Shape.h"
#include "content/trucks/LiveryBoard.h"

#include <algorithm>

// ---- Where things lie in the picture ----

namespace painted {

namespace {

constexpr float NoseEnds = 0.085f, DoorsEnd = 0.275f;  // then comes the cab's back
constexpr float Margin = 0.004f;                       // from the border of each part

float2 OnFlank(int side, float along, float up) {
    const float v = std::lerp(0.008f, 0.992f, Clamp01(up)) / 2;
    return side < 0 ? float2{along, v} : float2{1 - along, 0.5f + v};
}

}  // namespace

float2 Cab(float along, float up) {
    constexpr float Eave = 0.86f;
    const float t = std::abs(along);
    const float s = t < 1   ? t * NoseEnds
                    : t < 2 ? std::lerp(NoseEnds, DoorsEnd, t - 1)
                            : std::lerp(DoorsEnd, CabEnds - Margin, t - 2);
    return OnFlank(along < 0 ? -1 : 1, s, up <= 1 ? up * Eave : std::lerp(Eave, 1.0f, up - 1));
}

float2 BedSide(int side, float fromFront, float up) {
    return OnFlank(side, std::lerp(CabEnds + Margin, BedEnds - Margin, fromFront), up);
}

float2 Tail(float fromLeft, float up) {
    return {std::lerp(BedEnds + Margin, 1 - Margin, fromLeft), std::lerp(0.008f, 0.492f, up)};
}

float2 Banner(float fromLeft, float up) {
    return {std::lerp(Margin, 1 - BedEnds - Margin, fromLeft),
        std::lerp(0.5f + Margin, BannerHigh - Margin, up)};
}

float2 Plain() {
    return {(1 - BedEnds) / 2, 0.8f};
}

}  // namespace painted

// ---- The liveries ----

namespace {

using painted::BedEnds, painted::CabEnds;

const std::vector<TruckLivery>& Liveries() {
    static const std::vector<TruckLivery> liveries = [] {
        std::vector<TruckLivery> all = RoadLiveries();
        std::ranges::move(FolkLiveries(), std::back_inserter(all));
        return all;
    }();
    return liveries;
}

}  // namespace

const std::vector<std::string>& TruckLiveries() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const TruckLivery& livery : Liveries())
            all.push_back(livery.name);
        return all;
    }();
    return names;
}

PictureData PaintTruck(std::string_view name, int width) {
    const auto livery = std::ranges::find(Liveries(), name, &TruckLivery::name);
    if (livery == Liveries().end()) return {};

    const int half = width / 2, cabEnd = int(CabEnds * width), bedEnd = int(BedEnds * width);
    PictureData picture = PictureData::Filled(width, width, ColourBytes(livery->plain));
    const auto paint = [&](const Ink& ground, float2 metres, void (*art)(Board&), int from,
                           int to) {
        Board board({to - from, half}, metres, ground);
        art(board);
        std::move(board).CopyInto(picture, {from, 0});
    };
    paint(livery->cabGround, CabSize, livery->cab, 0, cabEnd);
    paint(livery->sideGround, SideSize, livery->side, cabEnd, bedEnd);
    // The right side is the mirror image of the left one.
    for (int y = 0; y < half; ++y) {
        for (int x = 0; x < bedEnd; ++x)
            picture.At(width - 1 - x, half + y) = picture.At(x, y);
    }
    paint(livery->tailGround, TailSize, livery->tail, bedEnd, width);
    for (int y = half; y < int(painted::BannerHigh * width); ++y) {
        for (int x = 0; x < width - bedEnd; ++x)
            picture.At(x, y) = ColourBytes(livery->banner);
    }
    return picture;
}
