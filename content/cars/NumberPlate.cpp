#include "content/cars/NumberPlate.h"

#include <map>
#include <optional>

namespace {

// Strokes through points on a grid: x 0 to 2, y 0 to 4, each as two digits. A blank lifts the pen.
const std::map<char, std::string_view> Strokes = {
    {'0', "00 04 24 20 00"},
    {'1', "03 14 10"},
    {'2', "04 24 22 02 00 20"},
    {'3', "04 24 20 00  02 22"},
    {'4', "04 02 22  24 20"},
    {'5', "24 04 02 22 20 00"},
    {'6', "24 04 00 20 22 02"},
    {'7', "04 24 10"},
    {'8', "00 04 24 20 00  02 22"},
    {'9', "22 02 04 24 20 00"},
    {'A', "00 03 14 23 20  02 22"},
    {'B', "00 04 14 23 12 21 10 00  02 12"},
    {'D', "00 04 14 23 21 10 00"},
    {'E', "24 04 00 20  02 22"},
    {'F', "24 04 00  02 22"},
    {'K', "00 04  24 02 20"},
    {'L', "04 00 20"},
    {'N', "00 04 20 24"},
    {'R', "00 04 24 22 02  12 20"},
    {'T', "04 24  14 10"},
    {'V', "04 10 24"},
};

}  // namespace

void AddNumberPlate(Shape& shape, std::string_view text) {
    constexpr float2 Size{0.43f, 0.135f};
    constexpr float Step = 0.012f, Apart = 0.037f, Thick = 0.0038f;
    shape.look = {.colour = 0xEDEBE4, .roughness = 0.45f};
    shape.Box({}, {Size.x, Size.y, 0.014f}, 0.005f);
    shape.look = {.colour = 0x15171A, .roughness = 0.6f};
    // Who looks at it has x on his left.
    float left = Apart * (text.size() - 1) / 2 + Step;
    for (char letter : text) {
        const auto strokes = Strokes.find(letter);
        std::optional<float2> last;
        for (size_t i = 0; strokes != Strokes.end() && i < strokes->second.size(); i += 3) {
            const char* digits = &strokes->second[i];
            if (*digits == ' ') {
                last.reset();
                i -= 2;
                continue;
            }
            const float2 at{left - (digits[0] - '0') * Step, (digits[1] - '0' - 2) * Step * 1.7f};
            if (last) {
                const float2 along = Unit(float3(at - *last, 0)),
                             across = float2(-along.y, along.x) * Thick;
                const float2 from = *last - along * Thick, to = at + along * Thick;
                // Closer to the plate they flicker from a few metres away.
                const auto corner = [](float2 place) { return float3(place, 0.012f); };
                const uint32_t first = shape.Vertex({corner(from - across), {0, 0, 1}});
                for (float2 place : {from + across, to + across, to - across})
                    shape.Vertex({corner(place), {0, 0, 1}});
                shape.Face(first, first + 1, first + 2, first + 3);
            }
            last = at;
        }
        left -= Apart;
    }
}
