#include "tools/builders/Triangulate.h"

#include "driving/town/streets/Flat.h"

namespace {

bool Holds(float2 a, float2 b, float2 c, float2 point) {
    return Across(c - b, point - b) >= 0 && Across(b - a, point - a) >= 0 &&
           Across(a - c, point - c) >= 0;
}

bool GoesLeft(const std::vector<float2>& outline) {  // round its middle
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i)
        area += Across(outline[i], outline[(i + 1) % outline.size()]);
    return area > 0;
}

}  // namespace

// Corner by corner is cut off, as long as nothing else of the outline lies in it.
std::vector<uint32_t> Triangulate(const std::vector<float2>& outline) {
    if (outline.size() < 3) return {};
    std::vector<uint32_t> ring(outline.size()), triangles;
    for (uint32_t i = 0; i < ring.size(); ++i)
        ring[i] = i;
    if (!GoesLeft(outline)) std::ranges::reverse(ring);

    const auto isEar = [&](size_t u, size_t v, size_t w) {
        const float2 a = outline[ring[u]], b = outline[ring[v]], c = outline[ring[w]];
        if (Across(b - a, c - a) <= 0) return false;
        for (size_t i = 0; i < ring.size(); ++i) {
            if (i != u && i != v && i != w && Holds(a, b, c, outline[ring[i]])) return false;
        }
        return true;
    };
    size_t v = ring.size() - 1;
    for (size_t triesLeft = 2 * ring.size(); ring.size() > 2; --triesLeft) {
        if (triesLeft == 0) return triangles;
        const auto next = [&](size_t of) { return of + 1 < ring.size() ? of + 1 : 0; };
        const size_t u = v < ring.size() ? v : 0;
        v = next(u);
        const size_t w = next(v);
        if (!isEar(u, v, w)) continue;
        triangles.insert(triangles.end(), {ring[u], ring[v], ring[w]});
        ring.erase(ring.begin() + std::ptrdiff_t(v));
        triesLeft = 2 * ring.size() + 1;
    }
    std::ranges::reverse(triangles);
    return triangles;
}
