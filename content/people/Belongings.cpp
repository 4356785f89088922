#include "content/people/Belongings.h"

#include "content/people/BodyShape.h"
#include "content/shapes/Palette.h"
#include "people/CorvaPaxProps.h"

namespace {

// What is worn has its place at the chest, what hangs from a hand at its handle, and a suitcase at
// its wheels.
MeshData MakeSuitcase(uint32_t colour) {
    Shape shape("Suitcase");
    shape.look = {colour, 0.45f};
    shape.Box({0, 0.36f, -0.10f}, {0.38f, 0.56f, 0.23f}, 0.055f);
    shape.look = {Varied(colour, -0.25f), 0.5f};
    for (float x : {-0.11f, 0.0f, 0.11f})
        shape.Box({x, 0.36f, -0.10f}, {0.025f, 0.50f, 0.245f}, 0.01f);
    shape.look = {palette::Steel, 0.45f, 0.5f};
    shape.Pipe(
        {{-0.09f, 0.6f, 0.0f}, {-0.09f, 0.92f, 0.0f}, {0.09f, 0.92f, 0.0f}, {0.09f, 0.6f, 0.0f}},
        0.011f, 6);
    shape.look = {palette::Rubber, 0.7f};
    for (float x : {-0.14f, 0.14f}) {
        shape.Limb({x - 0.012f, 0.04f, 0.0f}, {x + 0.012f, 0.04f, 0.0f}, 0.036f, 0.036f, 10, 1);
        shape.Box({x, 0.045f, -0.19f}, {0.03f, 0.09f, 0.03f}, 0.008f);
    }
    return std::move(shape.mesh);
}

MeshData MakeBackpack(uint32_t colour) {
    Shape shape("Backpack");
    shape.look = {colour, 0.85f};
    shape.Box({0, 0, -0.195f}, {0.29f, 0.40f, 0.16f}, 0.055f);
    shape.look = {Varied(colour, -0.2f), 0.85f};
    shape.Box({0, -0.08f, -0.28f}, {0.21f, 0.19f, 0.05f}, 0.02f);
    for (float side : {-1.0f, 1.0f}) {
        const float x = side * 0.098f;
        shape.Pipe({{x, 0.17f, -0.13f}, {x, 0.215f, -0.04f}, {x, 0.19f, 0.072f},
                       {x * 1.05f, 0.1f, 0.118f}, {x * 1.2f, -0.04f, 0.108f},
                       {x * 1.45f, -0.13f, -0.01f}, {x * 1.2f, -0.17f, -0.13f}},
            0.0135f, 6);
    }
    return std::move(shape.mesh);
}

MeshData MakeSling(uint32_t colour) {
    Shape shape("Sling");
    shape.look = {colour, 0.7f};
    shape.Box({0.215f, -0.32f, 0.02f}, {0.085f, 0.22f, 0.28f}, 0.03f);
    shape.look = {Varied(colour, -0.2f), 0.7f};
    shape.Box({0.262f, -0.285f, 0.02f}, {0.02f, 0.13f, 0.25f}, 0.01f);
    shape.Pipe({{0.2f, -0.23f, 0.1f}, {0.13f, -0.06f, 0.135f}, {0, 0.07f, 0.135f},
                   {-0.1f, 0.185f, 0.08f}, {-0.115f, 0.222f, -0.01f}, {-0.09f, 0.16f, -0.10f},
                   {0, 0.02f, -0.135f}, {0.13f, -0.13f, -0.12f}, {0.2f, -0.23f, -0.06f}},
        0.012f, 6);
    return std::move(shape.mesh);
}

MeshData MakeHandbag(uint32_t colour) {
    Shape shape("Handbag");
    shape.look = {colour, 0.55f};
    shape.Box({0, -0.26f, 0}, {0.1f, 0.2f, 0.28f}, 0.035f);
    shape.look = {Varied(colour, -0.25f), 0.55f};
    for (float x : {-0.03f, 0.03f})
        shape.Pipe({{x, -0.17f, -0.08f}, {x / 2, -0.02f, -0.04f}, {x / 2, -0.02f, 0.04f},
                       {x, -0.17f, 0.08f}},
            0.008f, 5);
    return std::move(shape.mesh);
}

MeshData MakeDuffel(uint32_t colour) {
    Shape shape("Duffel");
    shape.look = {colour, 0.85f};
    shape.Box({0, -0.25f, 0}, {0.24f, 0.26f, 0.5f}, 0.09f);
    shape.look = {Varied(colour, -0.3f), 0.85f};
    for (float z : {-0.12f, 0.12f})
        shape.Box({0, -0.25f, z}, {0.25f, 0.27f, 0.035f}, 0.09f);
    for (float x : {-0.05f, 0.05f})
        shape.Pipe({{x, -0.13f, -0.12f}, {x * 0.3f, -0.01f, -0.06f}, {x * 0.3f, -0.01f, 0.06f},
                       {x, -0.13f, 0.12f}},
            0.011f, 5);
    return std::move(shape.mesh);
}

// Tied with string, by which it is carried.
MeshData MakeCardboardBox(uint32_t colour) {
    Shape shape("Box");
    shape.look = {colour, 0.9f};
    shape.Box({0, -0.24f, 0}, {0.28f, 0.28f, 0.40f}, 0.012f);
    shape.look = {Varied(colour, 0.12f), 0.5f};
    shape.Box({0, -0.24f, 0}, {0.284f, 0.284f, 0.05f}, 0.004f);
    shape.look = {palette::Red, 0.7f};
    shape.Box({0, -0.24f, 0}, {0.012f, 0.29f, 0.41f}, 0.003f);
    shape.Pipe({{0, -0.1f, -0.07f}, {0, -0.01f, -0.03f}, {0, -0.01f, 0.03f}, {0, -0.1f, 0.07f}},
        0.008f, 5);
    return std::move(shape.mesh);
}

struct Luggage {
    const char* name;
    std::vector<Ref<Mesh>> CorvaPaxPropLib::*set;
    MeshData (*make)(uint32_t colour);
    std::array<uint32_t, 3> colours;
};
constexpr Luggage Kinds[] = {
    {"Suitcase", &CorvaPaxPropLib::suitcase, MakeSuitcase,
        {palette::Orange, palette::Teal, 0x3A4C7A}},
    {"Backpack", &CorvaPaxPropLib::backpack, MakeBackpack, {palette::Teal, 0x8A3B3F, 0x4B4F58}},
    {"Sling", &CorvaPaxPropLib::sling, MakeSling, {0x6B4A33, palette::Navy, 0x8C7A4E}},
    {"Handbag", &CorvaPaxPropLib::handbag, MakeHandbag, {palette::Red, 0x5B3B2A, palette::Gold}},
    {"Duffel", &CorvaPaxPropLib::duffel, MakeDuffel, {palette::Navy, 0x3F5B45, 0x2F3238}},
    {"Box", &CorvaPaxPropLib::box, MakeCardboardBox, {0xB58A5A, 0xC29A68, 0xA87F52}},
};

std::string LuggageName(const Luggage& kind, uint32_t colour) {
    return "Luggage/" + std::string(kind.name) + "/" + std::to_string(colour);
}

}  // namespace

std::vector<Asset> LuggageAssets() {
    std::vector<Asset> assets;
    for (const Luggage& kind : Kinds) {
        for (uint32_t colour : kind.colours)
            assets.push_back(MeshAsset(
                LuggageName(kind, colour), [&kind, colour] { return kind.make(colour); }));
    }
    return assets;
}

void AddLuggage(Object& object) {
    auto& library = object.Add<CorvaPaxPropLib>();
    library.mat = Material::Shared("solid", "Solid");
    for (const Luggage& kind : Kinds) {
        for (uint32_t colour : kind.colours)
            (library.*kind.set).push_back(Mesh::Named(LuggageName(kind, colour)));
    }
}

void Telephone::OnPose() {
    shown->SetVisible(Get<Animator>()->Playing()->name.ends_with("Phone"));
}

MeshData MakeTelephone(const Skeleton& skeleton) {
    BodyShape shape(skeleton);
    shape.mesh.name = "Telephone";
    const float3 wrist = skeleton.Place(Bone::RightHand), out(1, 0, 0);
    const float3 along = Unit(wrist - skeleton.Place(Bone::RightForearm));
    const float3 knuckles = wrist +
                            along * glm::dot(along, skeleton.Place(Bone::RightMiddle) - wrist);
    const float3 thumb = Unit(glm::cross(out, along));
    const float3 palm = Unit(glm::cross(along, thumb));
    const mat4 inPalm(float4(thumb, 0), float4(along, 0), float4(palm, 0),
        float4(Blend(wrist, knuckles, 1.0f) - out * 0.036f, 1));
    const auto moved = shape.Move(inPalm);
    shape.look = {palette::Dark, 0.3f};
    shape.Box(float3(0), {0.074f, 0.152f, 0.010f}, 0.004f);
    shape.look = {0xBFD8F2, 0.2f, 0, 0.8f};
    shape.Box({0, 0, palm.x > 0 ? -0.0035f : 0.0035f}, {0.066f, 0.140f, 0.006f}, 0.002f);
    shape.Fixed(Bone::RightHand);
    return std::move(shape.mesh);
}
