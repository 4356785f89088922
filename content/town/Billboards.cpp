#include "content/town/Billboards.h"

#include "app/promotion/AdsManager.h"
#include "content/buildings/Yard.h"
#include "content/town/Plots.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr const char* Name = "Billboard";

MeshData MakePictures() {
    Shape shape;
    for (const int side : {0, 1}) {
        const auto at = shape.Move(BillboardFace(side));
        AddPicture(shape, BillboardSize);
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
    auto& ads = all.Add<AdsManager>();
    ads.pictures = {"Promotion/Boards/company", "Promotion/Boards/car_wash"};
    size_t next = 0;
    for (const mat4& place : BillboardPlaces()) {
        Object& board = all.Add(Name);
        board.SetPose(float3(place[3]), glm::quat_cast(place));
        auto& picture = board.Add<MeshRenderer>(
            Mesh::Named(Name), AdsManager::Poster(next++ % ads.pictures.size()));
        picture.SetShadows(false, true);
        board.Add<DetailLevels>().levels = {{LeastHeight, {picture}}};
    }
}
