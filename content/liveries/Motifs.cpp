#include "content/liveries/Motifs.h"

#include "content/shapes/Shape.h"

#include <algorithm>
#include <cmath>

float Kawung(float2 place) {
    constexpr float Cell = 0.34f;
    const float2 at = glm::fract(place / Cell);
    float nearest = 9;
    for (int i = 0; i < 4; i++) {
        const float2 from = at - float2(i & 1 ? 0.75f : 0.25f, i & 2 ? 0.75f : 0.25f);
        const float lean = i == 0 || i == 3 ? 1.0f : -1.0f;
        const float along = (from.x + lean * from.y) * 0.7071f,
                    across = (from.x - lean * from.y) * 0.7071f;
        nearest = std::min(
            nearest, std::sqrt(along * along / 0.095f + across * across / 0.026f) - 1);
    }
    return nearest * 0.14f * Cell;
}

float Parang(float2 place) {
    constexpr float Row = 0.34f, Blade = 0.20f, Border = 0.16f;  // the border is a share of the row
    const float along = (place.x + place.y) * 0.7071f / Blade,
                across = glm::fract((place.x - place.y) * 0.7071f / Row);
    if (across < Border) {  // lozenges between the rows
        return std::abs(glm::fract(along) - 0.5f) * Blade + std::abs(across - Border / 2) * Row -
               0.022f;
    }
    const float way = (across - Border) / (1 - Border);
    const float from = glm::fract(along + 0.9f * way + 0.22f * std::sin(way * 2 * Pi)) - 0.5f;
    return (std::abs(from) - 0.36f * std::sqrt(std::sin(way * Pi))) * Blade * 0.7f;
}

float Truntum(float2 place) {
    constexpr float Cell = 0.30f;
    const float row = std::floor(place.y / Cell);
    const float2 at = (glm::fract(place / Cell + float2(row * 0.5f, 0)) - 0.5f) * Cell;
    const float away = glm::length(at), turn = std::atan2(at.y, at.x);
    return std::min(away - 0.036f - 0.042f * std::abs(std::cos(turn * 4)),
        std::max(0.0f, std::abs(away - 0.118f) - 0.002f) + 0.004f);
}

float Honeycomb(float2 place) {
    constexpr float Cell = 0.20f;
    const float2 step{1, 1.7320508f}, at = place / Cell;
    const float2 a = glm::mod(at, step) - step / 2.0f,
                 b = glm::mod(at - step / 2.0f, step) - step / 2.0f;
    const float2 near = glm::abs(glm::dot(a, a) < glm::dot(b, b) ? a : b);
    return (0.5f - std::max(near.x, near.x * 0.5f + near.y * 0.8660254f) - 0.06f) * Cell;
}
