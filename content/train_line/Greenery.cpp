#include "content/train_line/Greenery.h"

#include "content/nature/Trees.h"
#include "content/train_line/Country.h"
#include "content/train_line/Line.h"
#include "engine/base/Random.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/objects/Scene.h"

namespace {

// Several plants are one mesh: each row of them costs two draws.
enum class Group { Tree, Palm, Palms, Grove, Bushes };
constexpr const char* Names[] = {
    "Line tree", "Line palm", "Line palms", "Line grove", "Line bushes"};

// From near by, from afar, and on the horizon, where a few strokes are enough for each plant.
enum class Seen { Near, Far, Distant };
constexpr Seen AllSeen[] = {Seen::Near, Seen::Far, Seen::Distant};
constexpr float Least[] = {0.22f, 0.09f, 0.006f};  // of the screen's height

std::string NameOf(Group group, Seen seen) {
    constexpr const char* Endings[] = {"", " far", " distant"};
    return Names[int(group)] + std::string(Endings[int(seen)]);
}

// Two sheets that cross each other.
void AddStem(Shape& shape, float3 foot, float3 top, float width, uint32_t colour) {
    shape.look = {colour, 0.9f};
    for (const float3 half : {float3(width / 2, 0, 0), float3(0, 0, width / 2)})
        shape.Quad(foot - half, top - half, top + half, foot + half);
}

struct DistantPlants {
    Shape shape;

    void AddShadeTree(float3 at, float height, uint32_t) {
        AddStem(shape, at, at + float3(0, height * 0.6f, 0), height * 0.06f, palette::Bark);
        const float3 centre = at + float3(0, height * 0.68f, 0),
                     reach = float3(0.42f, 0.3f, 0.42f) * height;
        shape.Patch(Steps(7), Steps(4), [&](float u, float v) {
            const float turn = 2 * Pi * u, rise = Pi * (v - 0.5f);
            const float3 out{
                std::cos(rise) * std::sin(turn), std::sin(rise), std::cos(rise) * std::cos(turn)};
            shape.look = {Varied(palette::Leaves, Blend(-0.34f, 0.06f, v)), 0.75f};
            return Spot{centre + out * reach, Unit(out + float3(0, 0.4f, 0))};
        });
    }
    void AddPalm(float3 at, float height, uint32_t seed) {
        constexpr int Fronds = 7;
        const float lean = 0.12f * height * std::sin(float(seed));
        const float3 top = at + float3(lean, height, 0);
        AddStem(shape, at, top, 0.3f, 0x8B7660);
        for (int i = 0; i < Fronds; ++i) {
            const float turn = 2 * Pi * float(i) / Fronds + float(seed), length = height * 0.32f;
            const float3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z, 0, -out.x};
            const float3 middle = top + out * (length * 0.5f) + float3(0, length * 0.16f, 0),
                         tip = top + out * length - float3(0, length * 0.4f, 0);
            shape.look = {Varied(palette::PalmLeaves, i % 2 ? -0.14f : 0.02f), 0.6f};
            const uint32_t first = shape.Vertex({top, {0, 1, 0}});
            shape.Vertex({middle + side * 0.75f, Unit(float3(0, 1, 0) + side * 0.4f)});
            shape.Vertex({tip, Unit(float3(0, 1, 0) + out)});
            shape.Vertex({middle - side * 0.75f, Unit(float3(0, 1, 0) - side * 0.4f)});
            shape.Face(first, first + 1, first + 2, first + 3);
        }
    }
    void AddShrub(float3 at, float3 reach, uint32_t seed) {
        AddShadeTree(at - float3(0, reach.y, 0), reach.y * 2.4f, seed);
    }
};

template <class Kind> void AddGroup(Kind& plants, Group group) {
    SeededRandom random(uint32_t(group) + 3);
    const auto around = [&](int i, float apart) {
        const float turn = float(i) * 2.4f, away = apart * std::sqrt(float(i));
        return float3(std::sin(turn) * away, 0, std::cos(turn) * away);
    };
    switch (group) {
    case Group::Tree: plants.AddShadeTree(float3(0), 8.5f, 1); break;
    case Group::Palm: plants.AddPalm(float3(0), 10.5f, 3); break;
    case Group::Palms:
        for (int i = 0; i < 4; ++i)
            plants.AddPalm(around(i, 3.6f), random.Float(8, 12.5f), uint32_t(i + 5));
        break;
    case Group::Grove:
        for (int i = 0; i < 5; ++i)
            plants.AddShadeTree(around(i, 4.4f), random.Float(6, 10), uint32_t(i + 1));
        break;
    case Group::Bushes:
        plants.AddShrub({0, 0, 0}, {1.4f, 1.1f, 1.2f}, 3);
        plants.AddShrub({1.8f, 0, 0.8f}, {1.0f, 0.8f, 0.9f}, 5);
        plants.AddShrub({-1.9f, 0, -0.5f}, {0.8f, 0.6f, 0.9f}, 7);
    }
}

MeshData Grow(Group group, Seen seen) {
    if (seen == Seen::Distant) {
        DistantPlants plants;
        AddGroup(plants, group);
        return std::move(plants.shape.mesh);
    }
    Plants plants;
    const bool palms = group == Group::Palm || group == Group::Palms, near = seen == Seen::Near;
    plants.detail = palms                   ? (near ? 0.3f : 0.08f)
                    : group == Group::Grove ? (near ? 0.12f : 0.03f)
                                            : (near ? 0.3f : 0.05f);
    AddGroup(plants, group);
    return WithParts(NameOf(group, seen), {&plants.leaves, &plants.wood});
}

void Put(Object& greenery, Group group, float2 place, float heading, float size) {
    const Ref<Material> leaves = Material::Shared("leaf", "Leaves"),
                        wood = Material::Shared("solid", "Solid");
    Object& root = greenery.Add(NameOf(group, Seen::Near));
    root.SetPose({place.x, ValleyHeight(place) - 0.1f, place.y}, Euler(0, heading));
    root.SetScale(float3(size));
    auto& levels = root.Add<DetailLevels>().levels;
    for (const Seen seen : AllSeen) {
        const std::vector materials = seen == Seen::Distant ? std::vector{leaves}
                                                            : std::vector{leaves, wood};
        auto& renderer = root.Add("Look").Add<MeshRenderer>(
            Mesh::Named(NameOf(group, seen)), materials);
        renderer.SetShadows(seen == Seen::Near, true);
        levels.push_back({Least[int(seen)], {&renderer}});
    }
}

}  // namespace

std::vector<Asset> GreeneryAssets() {
    std::vector<Asset> assets;
    for (int i = 0; i < int(std::size(Names)); ++i) {
        for (const Seen seen : AllSeen) {
            const auto group = Group(i);
            assets.push_back(MeshAsset(NameOf(group, seen), [=] { return Grow(group, seen); }));
        }
    }
    return assets;
}

void SeeGreeneryAsFarAs(float metres) {
    constexpr float Usual = 1'000;
    // That shows them over three kilometres: in proportion, less would hardly hide any.
    const float nearer = (Usual / metres) * (Usual / metres);
    for (DetailLevels* plants : FindObject("Greenery")->AllBelow<DetailLevels>())
        plants->levels.back().leastHeight = Least[int(Seen::Distant)] * nearer;
}

void PlaceGreenery(Scene& scene) {
    Object& greenery = scene.Add("Greenery");
    SeededRandom random(8);
    const auto put = [&](Group group, float2 place, float room) {
        if (FreeForTrees(place, room))
            Put(greenery, group, place, random.Float(0, 360), random.Float(0.85f, 1.2f));
    };
    // Beside the line, now near and now far, so that one feels the speed.
    for (float at = 0; at < line::Length; at += random.Float(24, 70)) {
        const float side = random.Int(0, 1) ? 1.0f : -1.0f, away = random.Float(9, 30);
        const float3 place = line::At(at) + RightOf(line::At, at) * (side * away);
        constexpr Group Kinds[] = {
            Group::Tree, Group::Palm, Group::Bushes, Group::Palms, Group::Bushes};
        put(Kinds[random.Int(0, 4)], {place.x, place.z}, 7.5f);
    }
    // Over the valley, thicker around the villages.
    constexpr float Apart = 74;
    for (float x = -1900; x < 1900; x += Apart) {
        for (float z = -560; z < 560; z += Apart) {
            const float2 place(x + random.Float(-30, 30), z + random.Float(-30, 30));
            const float village = ToVillage(place);
            if (village > 25 && Noise(place / 170.0f) < 0.52f) continue;
            put(random.Int(0, 2) ? Group::Grove : Group::Palms, place, 14);
        }
    }
    for (float z = -540; z < 540; z += random.Float(22, 48)) {
        const float side = random.Int(0, 1) ? 1.0f : -1.0f;
        put(random.Int(0, 1) ? Group::Palms : Group::Bushes,
            {line::RiverMiddle(z) + side * (line::RiverHalf + line::BankWidth + random.Float(1, 7)),
                z},
            16);
    }
}
