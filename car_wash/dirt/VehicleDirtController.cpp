#include "car_wash/dirt/VehicleDirtController.h"

#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace {

constexpr float ShineSeconds = 1.6f;
constexpr float FlowSpeed = 0.05f;    // metres a second
constexpr size_t MostSamples = 6000;  // of one mesh
constexpr int SeeThroughOrder = 3000;
constexpr Colour TypeTint[] = {{0.62f, 0.56f, 0.45f, 1}, {0.36f, 0.27f, 0.18f, 1},
    {0.78f, 0.77f, 0.72f, 1}, {0.42f, 0.36f, 0.25f, 1}};

constexpr std::string_view InteriorNames[] = {"interior", "kursi", "seat", "jok", "dashboard",
    "steer", "setir", "alas", "plafon", "door_in", "speedo"};
constexpr std::string_view LampNames[] = {"lamp", "light", "signal"};
constexpr std::string_view GlassNames[] = {"glass", "kaca", "window"};
constexpr char WashedEnding[] = "_CW";

constexpr char SplashPicture[] = "Textures/Splashes";
const TextureOptions Repeated{.wrapX = Wrap::Repeat, .wrapY = Wrap::Repeat, .mipmaps = true};

bool HasAny(const std::string& name, std::span<const std::string_view> words) {
    return std::ranges::any_of(words,
        [lower = Lower(name)](std::string_view word) { return lower.find(word) != lower.npos; });
}

bool IsWheel(const Object& part) {
    const std::string name = Lower(part.name);
    return name.starts_with("wheel") || name.ends_with("wheel");
}

}  // namespace

// ---- Set-up ----

Asset VehicleDirtController::Splashes() {
    return TextureAsset(SplashPicture, Repeated);
}

void VehicleDirtController::Setup() {
    Bounds body{float3(INFINITY), float3(-INFINITY)};
    for (const MeshRenderer* part : Renderers())
        body.Include(part->GetMesh()->Box().MovedBy(ToCar(part->Owner())));
    Cover(body.low.x <= body.high.x ? body : Bounds(), boundsPadding);
    MarkSurface();

    if (stateTex) stateTex->Destroy();
    stateTex = Texture::Make(
        PictureData::Filled(cellsX, cellsY * cellsZ), {.name = "Dirt", .layers = cellsZ});
    SwapMaterials();
    ready = true;
    ResetDirt(dirtiness, Random::Int(0, 9998));
}

// All that is shown of the car, but for what lies on the ground below it.
std::vector<MeshRenderer*> VehicleDirtController::Renderers() const {
    std::vector<MeshRenderer*> parts = Owner().AllBelow<MeshRenderer>(Find::All);
    std::erase_if(parts, [](const MeshRenderer* part) {
        return !part->GetMesh() || part->Owner().name.starts_with("ACW_ContactShadow");
    });
    return parts;
}

mat4 VehicleDirtController::ToCar(const Object& part) const {
    return glm::inverse(Owner().World()) * part.World();
}

void VehicleDirtController::MarkSurface() {
    const float3 centre = bMin + bSize / 2.0f;
    for (const MeshRenderer* part : Renderers()) {
        if (HasAny(part->Owner().name, InteriorNames)) continue;
        const MeshData& mesh = part->GetMesh()->Data();
        const mat4 toCar = ToCar(part->Owner());
        const bool hasNormals = mesh.normals.size() == mesh.positions.size();
        const size_t step = std::max<size_t>(1, mesh.positions.size() / MostSamples);
        for (size_t i = 0; i < mesh.positions.size(); i += step) {
            const float3 place(toCar * float4(mesh.positions[i], 1));
            const float3 out = (place - centre) * float3(1, 0.6f, 1);
            if (!hasNormals || glm::dot(glm::mat3(toCar) * mesh.normals[i], out) > 0)
                AddSurface(place);
        }
    }
    CloseSurface();
}

// ---- Paint and glass ----

void VehicleDirtController::SwapMaterials() {
    float4 axles(0);
    for (const MeshRenderer* part : Renderers()) {
        if (!IsWheel(part->Owner())) continue;
        const float z = ToCar(part->Owner())[3].z;
        axles = {std::max(axles.x, z), std::min(axles.y, z), 0, 0};
    }
    for (MeshRenderer* part : Renderers()) {
        std::vector<Ref<Material>> materials(part->Materials().begin(), part->Materials().end());
        for (Ref<Material>& material : materials) {
            if (!material || HasAny(material->Name(), LampNames)) continue;
            if (!material->Name().ends_with(WashedEnding)) {
                material = Washable(*material);
                washed.push_back(material);
            }
            // The shader knows places of the part, so that dirt turns with a wheel.
            const float3 corner = bMin - float3(ToCar(part->Owner())[3]);
            material->Set("_BoundsMin", Colour{corner.x, corner.y, corner.z, 0});
        }
        part->SetMaterials(std::move(materials));
    }
    Set("_StateTex", stateTex);
    Set("_DirtTex", dirtTex ? dirtTex : Texture::Packaged(SplashPicture, Repeated));
    Set("_BoundsSize", Colour{bSize.x, bSize.y, bSize.z, 0});
    Set("_Axles", Colour{axles.x, axles.y, 0, 0});
}

Ref<Material> VehicleDirtController::Washable(const Material& material) {
    const bool glass = HasAny(material.Name(), GlassNames) || material.SeeThrough() ||
                       material.DrawOrder() >= SeeThroughOrder;
    const Ref<Material> own = Material::Make(
        glass ? glassShader : paintShader, {material.Name() + WashedEnding});
    const Colour base = material.Has("_BaseColor") ? material.GetColour("_BaseColor")
                                                   : Colour{1, 1, 1, 1};
    own->Set("_BaseColor", glass ? Colour{base.r * 0.3f, base.g * 0.32f, base.b * 0.36f, 1} : base);
    return own;
}

template <class Value> void VehicleDirtController::Set(std::string_view property, Value value) {
    for (const Ref<Material>& material : washed)
        material->Set(property, value);
}

// ---- A new visit ----

void VehicleDirtController::ResetDirt(float amount, int seed) {
    Soil(amount, seed);
    shine = -1;
    Set("_ShineTime", 0.0f);
    Upload();
}

void VehicleDirtController::ApplyDirtType(int type, int seed, int spotCount) {
    if (!ready) return;
    type = std::clamp(type, 0, int(std::size(TypeTint)) - 1);
    dirtTint = TypeTint[type];
    Reshape(DirtType(type), seed, spotCount);
    Upload();
}

void VehicleDirtController::PlayShine() {
    shine = 0;
}

// ---- Washing ----

float VehicleDirtController::Apply(Brush brush, float3 worldPoint, float radius, float amount) {
    return ready ? ApplyAt(brush, Owner().ToLocal(worldPoint), radius, amount) : 0;
}

float VehicleDirtController::ApplyBand(
    Brush brush, float localZ, float halfThickness, float amount, int region) {
    return ready ? DirtGrid::ApplyBand(brush, localZ, halfThickness, amount, region) : 0;
}

bool VehicleDirtController::FindWorkCell(Brush brush, float3& world, float& remaining) const {
    const int cell = WorkCell(brush);
    world = cell < 0 ? Owner().Position() : CellCenterWorld(cell);
    remaining = cell < 0 ? 0 : Remaining(brush, cell);
    return cell >= 0;
}

float3 VehicleDirtController::SpotWorld(int spot) const {
    return Owner().ToWorld(spots[spot].local + spots[spot].normalLocal * 0.12f);
}

// ---- What is seen of it ----

void VehicleDirtController::OnLate(float dt) {
    if (!ready) return;
    sinceUpload += dt;
    if (shine >= 0) {
        shine += dt / ShineSeconds;
        if (shine > 1) shine = -1;
        Set("_ShineTime", std::max(0.0f, shine));
    }
    if (dirty && sinceUpload >= 1 / std::max(1.0f, uploadRate)) Upload();
    // The picture of splashes is a metre high, and begins anew. Foam slides at a quarter of the
    // speed.
    if (runs) Set("_Flow", flow = std::fmod(flow + FlowSpeed * dt, 4.0f));
}

void VehicleDirtController::Upload() {
    if (!stateTex) return;
    const auto byte = [](float value) { return uint32_t(value * 255); };
    PictureData state = PictureData::Filled(cellsX, cellsY * cellsZ);
    runs = false;
    for (size_t i = 0; i < state.pixels.size(); ++i) {
        const int cell = looksLike[i];
        state.pixels[i] = byte(dirt[cell]) | byte(foam[cell]) << 8 | byte(wet[cell]) << 16 |
                          byte(polish[cell]) << 24;
        runs |= wet[cell] > 0;
    }
    stateTex->SetPixels(std::move(state));
    Set("_DirtColor", dirtTint);
    dirty = false;
    sinceUpload = 0;
}

void VehicleDirtController::OnDestroy() {
    if (stateTex) stateTex->Destroy();
    for (const Ref<Material>& material : washed)
        material->Destroy();
}
