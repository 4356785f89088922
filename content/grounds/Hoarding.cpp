#include "content/grounds/Hoarding.h"

#include "app/promotion/AdsManager.h"
#include "content/buildings/Yard.h"
#include "engine/drawing/MeshRenderer.h"
#include "places/light/CarWashLighting.h"

namespace {

constexpr const char *Stand = "Hoarding", *Poster = "Hoarding poster";
constexpr float2 Size{6, 3};
constexpr float Middle = 4.6f, Thick = 0.24f, Rim = 0.12f;

MeshData MakeStand() {
    Shape shape;
    shape.look = {palette::Steel, 0.6f};
    for (const float x : {-1.9f, 1.9f})
        shape.Box({x, Middle / 2, 0}, {0.22f, Middle, 0.16f});
    shape.Box({0, Middle, 0}, {Size + 2 * Rim, Thick}, 0.03f);
    return std::move(shape.mesh);
}

MeshData MakePoster() {
    Shape shape;
    AddPicture(shape, Size);
    return std::move(shape.mesh);
}

// The boards have lamps of their own by night.
class PosterLamps : public Component {
public:
    void OnCreate() override {
        changes = CarWashLighting::NightChanged.Listen(Switch);
        Switch(CarWashLighting::Night);
    }

private:
    static void Switch(bool night) { AdsManager::LightPosters(night ? 0.8f : 0); }
    Subscription changes;
};

}  // namespace

std::vector<Asset> HoardingAssets() {
    return {MeshAsset(Stand, MakeStand), MeshAsset(Poster, MakePoster)};
}

void PlaceHoarding(Object& parent, float3 place, float heading) {
    constexpr float Before = Thick / 2 + 0.02f;
    Object& stand = parent.Add(Stand);
    stand.SetLocalPosition(place);
    stand.SetLocalRotation(Euler(0, heading));
    stand.Add<MeshRenderer>(Mesh::Named(Stand), Material::Shared("solid", "Solid"));
    stand.Add<PosterLamps>();
    for (const int side : {0, 1}) {
        Object& poster = stand.Add(Poster);
        poster.SetLocalPosition({0, Middle, side ? -Before : Before});
        poster.SetLocalRotation(Euler(0, side ? 180 : 0));
        poster.Add<MeshRenderer>(Mesh::Named(Poster), AdsManager::Poster(size_t(side)))
            .SetShadows(false, true);
    }
}
