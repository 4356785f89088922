#include "content/liveries/Flank.h"

#include "content/shapes/Palette.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace {

constexpr int Slices = 8;  // a row of pixels is cut into so many, for smooth edges
constexpr float Visible = 0.004f;
constexpr float2 Whole{FlankEnd, FlankTop - FlankSill};

void Mix(uint32_t& pixel, uint32_t colour, float share) {
    const auto weight = static_cast<uint32_t>(share * 256);
    const uint32_t redBlue = (pixel & 0xFF00FF) * (256 - weight) + (colour & 0xFF00FF) * weight,
                   green = (pixel & 0xFF00) * (256 - weight) + (colour & 0xFF00) * weight;
    pixel = 0xFF000000 | (redBlue >> 8 & 0xFF00FF) | (green >> 8 & 0xFF00);
}

// Lays an ink on pixels that stand in a row.
class Brush {
public:
    Brush(const Ink& ink, float2 pixel) : ink(ink), pixel(pixel) {
        const float2 way = ink.end - ink.begin;
        step = way / std::max(glm::dot(way, way), 1e-6f);
        for (int i = 0; i < Shades; i++)
            shades[i] = ColourBytes(Mixed(ink.colour, ink.to, i / (Shades - 1.0f)));
        even = ink.colour == ink.to && ink.opacity == ink.toOpacity && !ink.motif;
    }

    void Paint(std::span<uint32_t> pixels, float2 place, float share) const {
        if (even) {
            share *= ink.opacity;
            if (share > 1 - Visible)
                std::ranges::fill(pixels, shades[0]);
            else
                for (uint32_t& each : pixels)
                    Mix(each, shades[0], share);
            return;
        }
        for (uint32_t& each : pixels) {
            const float turned = Clamp01(glm::dot(place - ink.begin, step));
            float cover = share * std::lerp(ink.opacity, ink.toOpacity, turned);
            if (ink.motif && cover > Visible)
                cover *= Clamp01(0.5f - ink.motif(place) / pixel.x / 1.2f);
            const uint32_t colour = shades[static_cast<int>(turned * (Shades - 1) + 0.5f)];
            if (cover > 1 - Visible)
                each = colour;
            else if (cover > Visible)
                Mix(each, colour, cover);
            place.x += pixel.x;
        }
    }

private:
    static constexpr int Shades = 256;
    const Ink& ink;
    float2 pixel, step;  // the size of one in metres; how fast the colour turns
    std::array<uint32_t, Shades> shades;
    bool even;
};

}  // namespace

Ink Ink::Rising(uint32_t colour, float2 begin, float2 end, float strongest) {
    Ink ink(colour, colour, begin, end);
    ink.opacity = 0;
    ink.toOpacity = strongest;
    return ink;
}

Ink Ink::In(Motif figures) const {
    Ink ink = *this;
    ink.motif = figures;
    return ink;
}

Flank::Flank(int width, const Ink& ground)
    : picture(PictureData::Filled(width, width, 0xFF000000)), size(width, width / 2),
      edges(size_t(size.x + 2) * size.y) {
    Fill({{0, 0}, {FlankEnd, 0}, {FlankEnd, FlankTop}, {0, FlankTop}}, ground);
}

float2 Flank::Pixel(float2 place) const {
    return (place - float2(0, FlankSill)) / Whole * float2(size);
}

float2 Flank::Metres(float2 pixel) const {
    return pixel / float2(size) * Whole + float2(0, FlankSill);
}

// Notes where the edge crosses each slice of a row. Summed up from the left, the notes say how much
// of each pixel lies inside.
void Flank::AddEdge(float2 from, float2 to) {
    const float share = from.y < to.y ? 1.0f / Slices : -1.0f / Slices;
    if (from.y > to.y) std::swap(from, to);
    const int first = std::max(0, static_cast<int>(std::ceil(from.y * Slices - 0.5f))),
              end = std::min(size.y * Slices, static_cast<int>(std::ceil(to.y * Slices - 0.5f)));
    for (int slice = first; slice < end; slice++) {
        const float y = (slice + 0.5f) / Slices;
        const float x = std::clamp(
            from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y), 0.0f, float(size.x));
        const int column = static_cast<int>(x);
        float* row = &edges[size_t(slice / Slices) * (size.x + 2) + column];
        row[0] += share * (column + 1 - x);
        row[1] += share * (x - column);
    }
}

void Flank::Fill(const Path& path, const Ink& ink) {
    Fill(std::vector<Path>{path}, ink);
}

void Flank::Fill(const std::vector<Path>& paths, const Ink& ink) {
    float2 low{1e9f}, high{-1e9f};
    for (const Path& path : paths) {
        for (size_t i = 0; i < path.size(); i++) {
            const float2 from = Pixel(path[i]), to = Pixel(path[(i + 1) % path.size()]);
            AddEdge(from, to);
            low = glm::min(low, from);
            high = glm::max(high, from);
        }
    }
    const int2 first = glm::clamp(int2(low), int2(0), size),
               last = glm::clamp(int2(high) + 1, int2(0), size);
    const Brush brush(ink, Metres({1, 1}) - Metres({0, 0}));
    for (int y = first.y; y < last.y; y++) {
        float* row = &edges[size_t(y) * (size.x + 2)];
        float inside = 0;
        for (int x = first.x, next; x < last.x; x = next) {
            // Up to the next edge all pixels are covered alike.
            inside += row[x];
            next = x + 1;
            while (next < last.x && row[next] == 0)
                next++;
            const float share = std::min(std::abs(inside), 1.0f);
            if (share > Visible)
                brush.Paint(
                    {&picture.At(x, y), size_t(next - x)}, Metres({x + 0.5f, y + 0.5f}), share);
        }
        std::fill(row + first.x, row + last.x + 2, 0.0f);
    }
}

PictureData Flank::BothSides() && {
    // The left side lies below. The right one is its mirror image.
    for (int y = 0; y < size.y; y++)
        std::reverse_copy(
            &picture.At(0, y), &picture.At(0, y) + size.x, &picture.At(0, y + size.y));
    return std::move(picture);
}
