#pragma once

#include "driving/town/streets/StreetNet.h"

#include <algorithm>

// Along a piece of a street, by metres.
class Walk {
public:
    explicit Walk(const StreetNet::Piece& piece) : piece(piece) {
        float sum = 0;
        for (size_t i = 0; i < piece.line.size(); ++i) {
            if (i) sum += glm::distance(piece.line[i - 1], piece.line[i]);
            passed.push_back(sum);
        }
    }
    float Length() const { return passed.back(); }
    float3 Right(float along) const { return Mixed(piece.right, along); }
    float3 At(float along, float aside, float up = 0) const {
        return Mixed(piece.line, along) + Right(along) * aside + float3(0, up, 0);
    }

private:
    float3 Mixed(const std::vector<float3>& points, float along) const {
        const size_t next = std::clamp<size_t>(
            std::ranges::upper_bound(passed, along) - passed.begin(), 1, passed.size() - 1);
        const float share = (along - passed[next - 1]) / (passed[next] - passed[next - 1]);
        return Blend(points[next - 1], points[next], share);
    }

    const StreetNet::Piece& piece;
    std::vector<float> passed;
};
