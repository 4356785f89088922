#include "content/town/Billboards.h"

#include "app/promotion/AdsManager.h"
#include "content/town/Plots.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr const char* Name = "Billboard";

MeshData MakePictures() {
    constexpr float2 Half = BillboardSize / 2.0f;
    Shape shape;
    for (const int side : {0, 1}) {
        const auto at = shape.Move(BillboardFace(side));
        // Who looks at it sees x run from right to left.
        const auto corner = [&](float u, float v) {
            const float2 place = Half * float2(1 - 2 * u, 2 * v - 1);
            return shape.Vertex({{place, 0}, {0, 0, 1}, {u, v}});
        };
        const uint32_t first = corner(0, 0);
        corner(0, 1);
        corner(1, 1);
        corner(1, 0);
        shape.Face(first, first + 1, first + 2, first + 3);
    }
    return std::move(shape.mesh);
}

}  // namespace

Asset BillboardAsset() {
    return MeshAsset(Name, MakePictures);
}

void ShowBillboards(Scene& scene) {
    constexpr float LeastHeight = 0.01f;  // of the picture; from afar its frame isn't there either
    Object& all = scene.Add("Billboards");
    all.Add<AdsManager>();
    for (const mat4& place : BillboardPlaces()) {
        Object& board = all.Add(Name);
        board.SetPose(float3(place[3]), glm::quat_cast(place));
        auto& picture = board.Add<MeshRenderer>(Mesh::Named(Name), Material::Shared("sign", "ads"));
        picture.SetShadows(false, true);
        board.Add<DetailLevels>().levels = {{LeastHeight, {picture}}};
    }
}
