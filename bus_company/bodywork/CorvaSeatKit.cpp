#include "bus_company/bodywork/CorvaSeatKit.h"

#include <algorithm>

namespace {

using Kit = CorvaSeatKit;

constexpr char AtlasName[] = "Dealer_Interior_Atlas";
constexpr float Edge = 1.17f;  // how far from the middle the seats reach
constexpr float TierHeight = 0.98f;

mat4 Shift(float3 by) {
    return glm::translate(mat4(1), by);
}
// Placed in `in`; a positive tilt turns forwards down.
mat4 M(const mat4& in, float3 place, float tilt = 0) {
    return in * Shift(place) * glm::rotate(mat4(1), glm::radians(tilt), float3(1, 0, 0));
}

struct Tiling {
    float u = 0, v = 0;  // metres; 0 takes one colour from the middle of the cell
};
constexpr Tiling Cloth{1, 1};

float3 Axis(int axis, float side) {
    float3 direction{0};
    direction[axis] = side;
    return direction;
}

class Builder {
public:
    // A box with round edges, of `steps` pieces along each face.
    void Box(
        const mat4& at, float3 size, float radius, float4 cell, int steps = 1, Tiling tiling = {});
    void Fabric(const mat4& at, float3 size, float radius) {
        Box(at, size, radius, Kit::CFabric, 3, Cloth);
    }

    Ref<Mesh> Build(std::string name, float floor);

private:
    MeshData mesh;
};

void Builder::Box(
    const mat4& at, float3 size, float radius, float4 cell, int steps, Tiling tiling) {
    const float3 half = size / 2.0f;
    radius = std::min(radius, 0.95f * std::min({half.x, half.y, half.z}));
    const float3 inner = half - radius;
    const glm::mat3 turn(at);
    for (int face = 0; face < 6; face++) {
        const int axis = face / 2, first = axis == 0 ? 1 : 0, second = axis == 2 ? 1 : 2;
        const float side = face % 2 ? -1 : 1;
        const auto begin = static_cast<uint32_t>(mesh.positions.size());
        for (int i = 0; i <= steps; i++) {
            for (int j = 0; j <= steps; j++) {
                float3 place;
                place[axis] = side * half[axis];
                place[first] = half[first] * (2.0f * i / steps - 1);
                place[second] = half[second] * (2.0f * j / steps - 1);
                const float3 core = glm::clamp(place, -inner, inner);
                float3 normal = place - core;
                // Only cushions bulge. A large panel with slanting normals would look like a pipe.
                if (steps < 3 || glm::dot(normal, normal) < 1e-8f) normal = Axis(axis, side);
                normal = Unit(normal);
                mesh.positions.push_back(
                    float3(at * float4(core + radius * Unit(place - core), 1)));
                mesh.normals.push_back(Unit(turn * normal));

                float2 uv{0.5f};
                if (tiling.u > 0) {
                    uv = {(place[first] + half[first]) / std::max(size[first], tiling.u),
                        (place[second] + half[second]) / std::max(size[second], tiling.v)};
                }
                uv = glm::clamp(uv, 0.02f, 0.98f);
                mesh.uvs.push_back(float2(cell) + float2(cell.z, cell.w) * uv);
            }
        }
        const auto row = static_cast<uint32_t>(steps + 1);
        for (uint32_t i = 0; i < row - 1; i++) {
            for (uint32_t j = 0; j < row - 1; j++) {
                const uint32_t a = begin + i * row + j, b = a + 1, c = a + row + 1, d = a + row;
                const auto& p = mesh.positions;
                const auto& n = mesh.normals;
                const float out = glm::dot(
                    glm::cross(p[b] - p[a], p[c] - p[a]), n[a] + n[b] + n[c] + n[d]);
                if (out > 0)
                    mesh.indices.insert(mesh.indices.end(), {a, b, c, a, c, d});
                else
                    mesh.indices.insert(mesh.indices.end(), {a, c, b, a, d, c});
            }
        }
    }
}

Ref<Mesh> Builder::Build(std::string name, float floor) {
    mesh.name = std::move(name);
    for (const float3& place : mesh.positions) {
        // It is darker among the legs of the seats.
        const float shade = place.y < floor
                                ? 0.8f
                                : std::lerp(0.45f, 1.0f, SmoothStep(0, 0.75f, place.y - floor));
        mesh.colours.push_back(0xFFFFFF | uint32_t(shade * 255) << 24);
    }
    mesh.surfaces.assign(mesh.positions.size(), 0xFF000080);
    return Mesh::Make(std::move(mesh));
}

void AddBerth(Builder& b, const mat4& at, float w) {
    b.Box(M(at, {0, 0.25f, 0}), {w, 0.42f, 1.82f}, 0.03f, Kit::CFrame, 2);
    b.Fabric(M(at, {0, 0.53f, 0.05f}), {w - 0.05f, 0.14f, 1.7f}, 0.06f);
    b.Fabric(M(M(at, {0, 0.52f, -0.81f}, -38), {0, 0.28f, 0}), {w - 0.07f, 0.56f, 0.12f}, 0.05f);
    b.Fabric(M(at, {0, 0.62f, 0.73f}), {w - 0.12f, 0.12f, 0.22f}, 0.05f);
    for (float side : {-1.0f, 1.0f})
        b.Box(M(at, {side * (w / 2 + 0.015f), 0.58f, -0.3276f}), {0.03f, 0.4f, 1.1284f}, 0.012f,
            Kit::CWall, 2);
    b.Box(M(at, {0, 0.66f, -0.89f}), {w + 0.03f, 0.56f, 0.03f}, 0.012f, Kit::CWall, 2);
    b.Box(M(at, {0, 0.465f, 0.9f}), {w, 0.035f, 0.03f}, 0.01f, Kit::CLed);
}

void AddSeat(Builder& b, const mat4& at, float w, Kit::Kind kind, bool armLeft, bool armRight) {
    if (kind == Kit::Kind::Berth) return AddBerth(b, at, w);
    const mat4 back = M(at, {0, 0.5f, -0.2f}, -13);
    b.Fabric(M(at, {0, 0.46f, 0.03f}), {w - 0.05f, 0.13f, 0.47f}, 0.05f);
    b.Fabric(M(back, {0, 0.36f, 0}), {w - 0.05f, 0.7f, 0.12f}, 0.05f);
    b.Fabric(M(back, {0, 0.8f, 0.01f}), {w - 0.13f, 0.19f, 0.13f}, 0.06f);
    b.Box(M(back, {0, 0.36f, -0.075f}), {w - 0.04f, 0.66f, 0.035f}, 0.015f, Kit::CFrame, 3);
    b.Box(M(back, {0, 0.3f, -0.098f}), {(w - 0.05f) * 0.55f, 0.03f, 0.02f}, 0.008f, Kit::CAlu);
    for (float side : {-1.0f, 1.0f}) {
        if (side < 0 ? armLeft : armRight)
            b.Box(M(at, {side * (w / 2 - 0.02f), 0.64f, -0.02f}), {0.05f, 0.06f, 0.4f}, 0.025f,
                Kit::CRubber, 2);
        b.Box(M(at, {side * ((w - 0.05f) / 2 - 0.07f), 0.19f, 0.02f}), {0.045f, 0.37f, 0.3f},
            0.018f, Kit::CFrame, 2);
    }
    b.Box(M(at, {0, 0.375f, 0.02f}), {w - 0.11f, 0.04f, 0.38f}, 0.015f, Kit::CFrame, 3);
    if (kind != Kit::Kind::Legrest) return;
    b.Fabric(M(at, {0, 0.3f, 0.33f}, 52), {w - 0.15f, 0.05f, 0.3f}, 0.022f);
    b.Box(M(at, {0, 0.12f, 0.46f}), {w - 0.19f, 0.03f, 0.12f}, 0.012f, Kit::CAlu, 2);
}

// For the toilet, or for smokers.
void AddCabin(Builder& b, float3 at) {
    b.Box(Shift(at + float3(0, 1, 0)), {0.95f, 2, 1.3f}, 0.06f, Kit::CWall, 2);
    b.Box(Shift(at + float3(0, 0.95f, 0.66f)), {0.62f, 1.75f, 0.03f}, 0.02f, Kit::CFrame, 2);
    b.Box(Shift(at + float3(0.22f, 0.98f, 0.685f)), {0.04f, 0.16f, 0.03f}, 0.012f, Kit::CAlu);
}

// Below the floor, open where the wheels are.
void AddWallFrames(Builder& b, float floorY, float zFront, float zRear) {
    std::vector<std::pair<float, float>> arches;
    if (Kit::CurrentArches) {
        for (size_t i = 0; i + 1 < Kit::CurrentArches->size(); i += 2)
            arches.emplace_back((*Kit::CurrentArches)[i], (*Kit::CurrentArches)[i + 1]);
    }
    std::ranges::sort(arches);
    std::vector<float> breaks{zRear};
    for (const auto& [from, to] : arches) {
        const float start = std::max(from, zRear), end = std::min(to, zFront);
        if (end > start) breaks.insert(breaks.end(), {start, end});
    }
    breaks.push_back(zFront);

    for (size_t i = 0; i + 1 < breaks.size(); i += 2) {
        const float from = breaks[i], to = breaks[i + 1], y = floorY - 0.33f;
        if (to - from < 0.05f) continue;
        for (float side : {-1.0f, 1.0f}) {
            b.Box(Shift({side * 1.235f, y, (from + to) / 2}), {0.025f, 0.55f, to - from}, 0.006f,
                Kit::CFrame);
            if (i > 0)
                b.Box(Shift({side * 1.24f, y, from}), {0.04f, 0.56f, 0.03f}, 0.01f, Kit::CRubber);
            if (i + 2 < breaks.size())
                b.Box(Shift({side * 1.24f, y, to}), {0.04f, 0.56f, 0.03f}, 0.01f, Kit::CRubber);
        }
    }
}

void AddEntrance(Builder& b, float floorY, float zFront) {
    constexpr float X = -0.76f, Width = 0.9f;
    for (int i = 0; i < 3; i++) {
        const float top = floorY - 0.25f * (i + 1), z = zFront + 0.3f * i;
        b.Box(Shift({X, top - 0.03f, z + 0.15f}), {Width, 0.06f, 0.3f}, 0.006f, Kit::CStep, 1,
            {0.9f, 0.9f});
        b.Box(Shift({X, top + 0.005f, z + 0.29f}), {Width, 0.025f, 0.035f}, 0.008f, Kit::CRubber);
        b.Box(Shift({X, top + 0.125f, z + 0.005f}), {Width, 0.25f, 0.02f}, 0.004f, Kit::CAlu);
    }
    b.Box(M(mat4(1), {-0.27f, floorY + 0.15f, zFront + 0.45f}, 40), {0.035f, 0.035f, 1.25f}, 0.017f,
        Kit::CAlu, 2);
    // The driver sits behind a partition of his own.
    b.Box(Shift({0.66f, floorY + 0.45f, zFront + 0.02f}), {1.12f, 0.9f, 0.04f}, 0.015f, Kit::CWall,
        2);
    b.Box(Shift({0.66f, floorY + 0.92f, zFront + 0.02f}), {1.14f, 0.04f, 0.06f}, 0.015f, Kit::CAlu);
}

void AddFloor(Builder& b, const Kit::Plan& plan, float floorY, float zFront, float zRear) {
    constexpr float Out = 1.22f, Segment = 2.4f;
    const float left = plan.seatW * plan.left - Edge, right = Edge - plan.seatW * plan.right;
    const float aisle = std::max(0.3f, right - left), length = zFront - zRear,
                middle = (zFront + zRear) / 2;
    for (float z = zRear; z < zFront - 0.01f; z += Segment) {
        const float part = std::min(Segment, zFront - z), at = z + part / 2, y = floorY - 0.03f;
        b.Box(Shift({(left - Out) / 2, y, at}), {left + Out, 0.06f, part}, 0.004f, Kit::CFloor, 1,
            {Out, Segment});
        b.Box(Shift({(right + Out) / 2, y, at}), {Out - right, 0.06f, part}, 0.004f, Kit::CFloor, 1,
            {Out, Segment});
        b.Box(Shift({(left + right) / 2, floorY - 0.024f, at}), {aisle, 0.06f, part}, 0.004f,
            Kit::CAisle, 1, {aisle, Segment});
    }
    for (float side : {-1.0f, 1.0f})
        b.Box(Shift({side * 1.23f, floorY - 0.02f, middle}), {0.03f, 0.09f, length}, 0.008f,
            Kit::CAlu);
    for (float x : {left + 0.012f, right - 0.012f})
        b.Box(Shift({x, floorY + 0.012f, middle}), {0.022f, 0.012f, length}, 0.005f, Kit::CLed);
    b.Box(Shift({0, floorY - 0.02f, zRear - 0.015f}), {2.49f, 0.09f, 0.03f}, 0.008f, Kit::CAlu);
    AddWallFrames(b, floorY, zFront, zRear);
    AddEntrance(b, floorY, zFront);
}

const std::vector<float> OneRearAxle{2.19f, 3.53f, -3.85f, -2.52f},
    TwoRearAxles{2.19f, 3.53f, -5.2f, -2.52f};

}  // namespace

const std::map<std::string, Kit::WheelInfo, std::less<>> CorvaSeatKit::Wheels{
    {"Sasis_01_Medium_PerDaun", {OneRearAxle, 1.13f}},
    {"Sasis_02_Medium_Udara", {OneRearAxle, 1.17f}},
    {"Sasis_03_Premium_Udara", {OneRearAxle, 1.13f}},
    {"Sasis_04_Tronton_A", {TwoRearAxles, 1.16f}},
    {"Sasis_05_Tronton_B", {TwoRearAxles, 1.34f}},
    {"Sasis_06_Tronton_Maxi", {TwoRearAxles, 1.13f}},
};

const std::map<std::string, std::vector<Kit::BodyDeck>, std::less<>> CorvaSeatKit::BodyDecks{
    {"dd", {{1.89f, 4.97f, -7.2f, 1}}},
    {"sleeper", {{1.33f, 5.08f, -5.64f, 1}}},
    {"zt5dd", {{1.07f, 5.03f, -1.91f, 0.32f}, {2.86f, 4.67f, -6.38f, 0.68f}}},
};

Kit::Plan CorvaSeatKit::PlanFor(const LayoutDef* layout) {
    struct Row {
        const char* id;
        int left, right;
        Kind kind;
        float maxPitch;
    };
    constexpr Row Rows[] = {
        {"patas22", 2, 2, Kind::Std, 0.80f},  // also for those that nobody knows
        {"eko32", 3, 2, Kind::Std, 0.74f},
        {"bisnis22", 2, 2, Kind::Std, 0.86f},
        {"eks22", 2, 2, Kind::Std, 0.95f},
        {"vip22", 2, 2, Kind::Legrest, 1.10f},
        {"supereks21", 2, 1, Kind::Legrest, 1.15f},
        {"sleeper21", 2, 1, Kind::Berth, 1.95f},
        {"combi", 2, 1, Kind::Berth, 1.95f},
        {"sleeper11", 1, 1, Kind::Berth, 1.95f},
    };
    const Row* row = layout ? std::ranges::find(Rows, layout->id, &Row::id) : std::end(Rows);
    if (row == std::end(Rows)) row = Rows;
    const bool berth = row->kind == Kind::Berth;
    const float widest = berth ? 0.66f : 0.58f, whole = berth ? 1.86f : 1.92f;
    return {row->left, row->right, berth ? 2 : 1, row->kind,
        std::min(widest, whole / (row->left + row->right)), row->maxPitch};
}

Ref<Mesh> CorvaSeatKit::BuildLayout(const LayoutDef* layout, int seats, bool toilet, bool smoking,
    float floorY, float zFront, float zRear, int& placed, bool withFloor) {
    const Plan plan = PlanFor(layout);
    Builder b;
    if (withFloor) AddFloor(b, plan, floorY, zFront, zRear);

    const float top = zFront - 0.15f, reserved = toilet || smoking ? 1.45f : 0;
    const float usable = top - (zRear + 0.35f + reserved);
    const int perRow = plan.tiers * (plan.left + plan.right);
    const int rows = std::max(1, (seats + perRow - 1) / perRow);
    const float pitch = std::min(plan.maxPitch, usable / rows);

    placed = 0;
    for (int row = 0; row < rows && placed < seats; row++) {
        const float z = top - pitch * (row + 0.5f), own = plan.kind == Kind::Berth ? z : z - 0.05f;
        for (int tier = 0; tier < plan.tiers; tier++) {
            const float y = floorY + TierHeight * tier;
            for (int j = 0; j < plan.left && placed < seats; j++, placed++)
                AddSeat(b, Shift({plan.seatW * (j + 0.5f) - Edge, y, own}), plan.seatW, plan.kind,
                    j == 0, j == plan.left - 1);
            for (int j = 0; j < plan.right && placed < seats; j++, placed++)
                AddSeat(b, Shift({Edge - plan.seatW * (j + 0.5f), y, own}), plan.seatW, plan.kind,
                    j == plan.right - 1, j == 0);
        }
        if (plan.tiers == 2)
            b.Box(Shift({plan.seatW * plan.left - Edge + 0.03f, floorY + 0.75f, z + 0.55f}),
                {0.03f, 1.5f, 0.03f}, 0.012f, CAlu);
    }
    if (toilet) AddCabin(b, {-0.72f, floorY, zRear + 1.05f});
    if (smoking) AddCabin(b, {0.72f, floorY, zRear + 1.05f});
    return b.Build("Dealer_Seats_" + (layout ? layout->id : "x"), floorY);
}

Ref<Material> CorvaSeatKit::AtlasMaterial(
    const std::optional<InteriorSpec>& interior, Colour colour) {
    const InteriorSpec chosen = interior.value_or(InteriorSpec());
    const Ref<Material> material = Material::Make("textured", {.name = "Dealer_Interior"});
    material->Set("_BaseMap", Texture::Make(Atlas(chosen.material, chosen.motif, colour),
                                  {.name = AtlasName, .mipmaps = true}));
    return material;
}

void CorvaSeatKit::FreeAtlas(Ref<Material> material) {
    if (!material) return;
    const Ref<Texture> atlas = material->GetTexture("_BaseMap");
    if (atlas && atlas->Name() == AtlasName) atlas->Destroy();
}
