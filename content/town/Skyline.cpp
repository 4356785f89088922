#include "content/town/Skyline.h"

#include "content/town/Blocks.h"
#include "content/town/Cells.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Trees.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"

#include <map>

namespace {

// Of so many blocks each way; then it is few draws.
constexpr int Together = 2;
constexpr int2 Squares = (Blocks + Together - 1) / Together;
constexpr float Side = CellSize * 2 * Together;

std::string NameOf(int square) {
    return Regions::NameOf("Skyline " + std::to_string(square));
}
float2 CornerOf(int square) {
    return float2(square % Squares.x, square / Squares.x) * Side -
           float2(TownCells) * CellSize / 2.0f;
}

// Wide and low, with a flat, uneven top, so that many of them are a wood.
void AddCrown(Shape& shape, uint32_t seed) {
    constexpr uint32_t Greens[] = {0x5F8A3C, 0x4F7F36, 0x6B8F42}, Shade = 0x3F5A30;
    constexpr uint32_t Sides = 3;
    const float high = 7 + float(seed % 4);
    const auto addRing = [&](float reach, float shift, auto up) {
        for (uint32_t i = 0; i < Sides; ++i) {
            const float turn = 2 * Pi * (float(i) + shift + float(seed % 7) / 7) / Sides;
            const float3 place = float3(std::sin(turn) * reach, up(i), std::cos(turn) * reach) *
                                 high;
            shape.Vertex({place, Unit(place + float3(0, high * 0.2f, 0))});
        }
    };
    const auto low = uint32_t(shape.mesh.positions.size()), top = low + Sides;
    shape.look = {Shade, 0.85f};  // as the ground below a wood, into which it fades
    addRing(0.66f, 0, [](uint32_t) { return 0.2f; });
    shape.look = {Varied(Greens[seed % 3], -0.14f), 0.85f};
    addRing(0.42f, 0.5f, [&](uint32_t i) { return 0.62f + 0.08f * float((seed / 3 + i * 5) % 4); });
    for (uint32_t i = 0; i < Sides; ++i) {
        const uint32_t next = (i + 1) % Sides;
        shape.Triangle(low + i, top + i, low + next);
        shape.Triangle(top + i, top + next, low + next);
    }
    shape.Triangle(top, top + 1, top + 2);
}

// What is smaller nobody sees from there.
MeshData LargeFaces(const MeshData& whole) {
    constexpr float Least = 3;  // square metres
    MeshData large;
    std::map<uint32_t, uint32_t> kept;
    for (size_t i = 0; i + 2 < whole.indices.size(); i += 3) {
        const uint32_t* corners = &whole.indices[i];
        const float3 a = whole.positions[corners[0]], b = whole.positions[corners[1]],
                     c = whole.positions[corners[2]];
        if (glm::length(glm::cross(b - a, c - a)) / 2 < Least) continue;
        for (int corner = 0; corner < 3; ++corner) {
            const uint32_t from = corners[corner];
            const auto [found, isNew] = kept.try_emplace(from, uint32_t(large.positions.size()));
            large.indices.push_back(found->second);
            if (!isNew) continue;
            large.positions.push_back(whole.positions[from]);
            large.normals.push_back(whole.normals[from]);
            large.uvs.push_back(whole.uvs[from]);
            large.colours.push_back(whole.colours[from]);
            large.surfaces.push_back(whole.surfaces[from]);
        }
    }
    return large;
}

MeshData MakeSquare(int square) {
    constexpr float Tree = 4;
    const float2 from = CornerOf(square), to = from + Side, middle = (from + to) / 2.0f;
    Block houses;
    houses.near = false;
    Shape trees;
    for (const Plot& plot : Plots()) {
        if (glm::any(glm::lessThan(plot.middle, from)) ||
            glm::any(glm::greaterThanEqual(plot.middle, to)))
            continue;
        if (const auto* kind = plot.add.target<void (*)(Block&, uint32_t)>();
            kind && *kind == AddUndergrowth)
            continue;
        const mat4 pose = Shifted({-middle.x, 0, -middle.y}) * plot.pose;
        if (plot.size.x < Tree) {
            const auto at = trees.Move(pose);
            AddCrown(trees, plot.seed);
        } else {
            const auto at = houses.Move(pose);
            plot.add(houses, plot.seed);
        }
    }
    MeshData mesh = LargeFaces(houses.walls.mesh);
    mesh.Append(trees.mesh);
    mesh.name = NameOf(square);
    return mesh;
}

// Each square is there while one of its blocks is not.
class Skyline : public Component {
public:
    struct Square {
        Ref<MeshRenderer> shown;
        std::vector<Ref<Object>> houses;
    };
    std::vector<Square> squares;

    void OnStart() override {
        for (size_t i = 0; i < squares.size(); ++i)
            LookAtNext();
    }
    // One after the other: whoever comes takes its time.
    void OnFrame(float) override { LookAtNext(); }

private:
    // Who drives through a street sees the next houses only, but from a mountain all of them.
    static constexpr float OverRoofs = 12, FromStreet = 950;

    void LookAtNext() {
        if (squares.empty()) return;
        const Square& square = squares[next++ % squares.size()];
        const Camera* camera = Camera::Main();
        const float3 eye = camera ? camera->Owner().Position() : float3(0);
        const float away = glm::distance(eye, square.shown->Owner().Position());
        square.shown->SetVisible((eye.y > OverRoofs || away < FromStreet) &&
                                 std::ranges::any_of(square.houses, [](const Ref<Object>& each) {
                                     return each && !each->Active();
                                 }));
    }
    size_t next = 0;
};

}  // namespace

std::vector<Asset> SkylineAssets() {
    std::vector<Asset> assets;
    for (int square = 0; square < Squares.x * Squares.y; ++square)
        assets.push_back(MeshAsset(NameOf(square), [=] { return MakeSquare(square); }));
    return assets;
}

void PlaceSkyline(Object& parent, const Object& town) {
    auto& skyline = parent.Add("Skyline").Add<Skyline>();
    const auto& blocks = town.Children();
    for (int number = 0; number < Squares.x * Squares.y; ++number) {
        const Ref<Mesh> mesh = Mesh::Named(NameOf(number));
        if (!mesh || mesh->Data().indices.empty()) continue;
        const float2 middle = CornerOf(number) + Side / 2;
        Object& object = skyline.Owner().Add("Houses far away");
        object.SetPosition({middle.x, 0, middle.y});
        auto& shown = object.Add<MeshRenderer>(mesh, Material::Shared("solid", "Solid"));
        shown.SetShadows(false, false);
        shown.SetVisible(false);
        Skyline::Square& square = skyline.squares.emplace_back(shown);
        const int2 first = int2(number % Squares.x, number / Squares.x) * Together;
        for (int i = 0; i < Together * Together; ++i) {
            const int2 block = first + int2(i % Together, i / Together);
            if (block.x >= Blocks.x || block.y >= Blocks.y) continue;
            for (Object* houses : blocks[size_t(block.y * Blocks.x + block.x)]->Children())
                square.houses.emplace_back(houses);
        }
    }
}
