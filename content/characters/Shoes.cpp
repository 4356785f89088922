#include "content/characters/Sewing.h"

namespace {

using Kind = ShoesCut::Kind;

// Both feet point ahead. Rings run from the heel to the toes; their "forward" is up.
class Shoe {
public:
    Shoe(Sewing& sewing, const ShoesCut& cut, Side side)
        : sewing(sewing), cut(cut), side(side), scale(sewing.form.scale),
          ankle(sewing.Joint(side, Bone::LeftFoot)) {}

    void Make() {
        {
            const mat4 flat(float4(-1, 0, 0, 0), float4(0, 0, 1, 0), float4(0, 1, 0, 0),
                float4(ankle.x, 0, ankle.z, 1));
            const auto moved = sewing.Move(flat * glm::scale(mat4(1), float3(scale)));
            Sole();
            cut.kind == Kind::Sandals ? Straps() : Upper();
        }
        sewing.Along({On(side, Bone::LeftFoot), On(side, Bone::LeftToes)}, 0.02f * scale);
        if (cut.kind != Kind::Sandals) Shaft();
    }

private:
    void Sole() {
        const float thick = cut.kind == Kind::Sneakers ? 0.013f
                            : cut.kind == Kind::Boots  ? 0.015f
                                                       : 0.009f;
        sewing.Own(cut.sole, 0.7f);
        const auto ring = [&](float along, float half, float high) {
            return Ring{along, half, high, high};
        };
        sewing.Loft(
            {ring(-0.071f, 0.001f, thick * 0.8f), ring(-0.065f, 0.027f, thick),
                ring(-0.03f, 0.039f, thick), ring(0.04f, 0.039f, thick), ring(0.10f, 0.047f, thick),
                ring(0.145f, 0.044f, thick), ring(0.168f, 0.034f, thick),
                ring(0.180f, 0.018f, thick), ring(0.184f, 0.001f, thick * 0.8f)},
            16, 1);
    }

    void Upper() {
        const bool leather = cut.kind == Kind::Leather, boots = cut.kind == Kind::Boots;
        const float up = boots ? 0.006f : 0;
        sewing.Cloth(1, leather ? 0.35f : boots ? 0.5f : 0.75f);
        sewing.Wrap(
            {{-0.066f, 0.014f, 0.024f, 0.036f}, {-0.058f, 0.033f, 0.044f, 0.048f},
                {-0.01f, 0.039f, 0.052f, 0.053f + up}, {0.045f, 0.040f, 0.041f, 0.044f + up},
                {0.10f, 0.0445f, 0.029f, 0.033f + up}, {0.148f, 0.039f, 0.023f, 0.028f + up},
                {0.174f, 0.022f, 0.015f, 0.022f}, {0.180f, 0.006f, 0.006f, 0.019f}},
            16);
        if (leather) return;
        sewing.Own(cut.sole, 0.8f);  // laces
        for (const float along : {0.048f, 0.066f, 0.084f}) {
            const float high = std::lerp(0.089f, 0.066f, (along - 0.048f) / 0.036f) + up * 2;
            sewing.Limb({-0.017f, along, high - 0.006f}, {0.017f, along + 0.004f, high - 0.006f},
                0.0036f, 0.0036f, 6, 1);
        }
    }

    // One band across, one to the heel.
    void Straps() {
        const auto over = [&](float along, float wide, float thickness) {
            const float half = std::lerp(0.035f, 0.042f, Clamp01((along - 0.03f) / 0.07f)),
                        high = std::lerp(0.083f, 0.050f, Clamp01((along - 0.03f) / 0.085f));
            sewing.Cut(14, 3, [&](float u, float v) {
                const float turn = Pi * (1 - u),
                            bulge = thickness * std::sin(Pi * (0.1f + 0.8f * v));
                return float3(std::cos(turn) * (half + bulge), along + wide * (v - 0.5f),
                    0.010f + std::sin(turn) * (high - 0.010f + bulge));
            });
        };
        sewing.Cloth(1, 0.55f);
        over(0.098f, 0.040f, 0.006f);
        over(0.042f, 0.022f, 0.006f);
    }

    // Trousers fall over it.
    void Shaft() {
        const bool boots = cut.kind == Kind::Boots;
        const float3 knee = sewing.Joint(side, Bone::LeftShin);
        const float top = boots ? 0.70f : 0.96f;  // share of the shin, from the knee
        const auto ring = [&](float share, float radius) { return float2(share, radius * scale); };
        sewing.Cloth(boots ? 1 : 0.9f, boots ? 0.5f : 0.85f);
        if (boots)
            sewing.Sleeve(knee, ankle,
                {ring(top + 0.03f, 0.040f), ring(top, 0.048f), ring(top + 0.01f, 0.0505f),
                    ring(0.8f, 0.047f), ring(0.95f, 0.045f), ring(1.06f, 0.045f)},
                14);
        else
            sewing.Sleeve(knee, ankle,
                {ring(top + 0.03f, 0.034f), ring(top, 0.040f), ring(top + 0.02f, 0.043f),
                    ring(1.08f, 0.043f)},
                14);
        sewing.Fixed(On(side, Bone::LeftShin));
    }

    Sewing& sewing;
    const ShoesCut& cut;
    const Side side;
    const float scale;
    const float3 ankle;
};

}  // namespace

MeshData MakeShoes(const Form& form, const ShoesCut& cut) {
    Sewing sewing(form);
    for (Side side : LeftAndRight)
        Shoe(sewing, cut, side).Make();
    return sewing.Finish("Shoes");
}
