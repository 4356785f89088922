// Shows buses side by side, see tools/livery-sheet.
#include "bus_company/bodywork/CorvaLivery.h"
#include "content/buses/BusMods.h"
#include "content/buses/BusShape.h"
#include "content/buses/Buses.h"
#include "content/liveries/Liveries.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Files.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/window/Run.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/lamps/CarLights.h"

#include <algorithm>

namespace {

std::vector<std::string> AllBodies() {
    std::vector<std::string> ids;
    for (const BusShape& bus : BusShapes())
        ids.emplace_back(bus.id);
    return ids;
}

// What this run shows.
std::vector<std::string> bodies, liveries;
bool behind = false, night = false;

std::vector<Asset> StudioAssets() {
    std::vector<Asset> assets = BusAssets(bodies);
    assets.push_back(SkyAsset(night ? "night" : "day"));
    return assets;
}

void BuildStudio(Scene& scene) {
    scene.Settings<SkySettings>() = night ? SkySettings::Night() : SkySettings::Day();
    AddSun(scene);
    CarWashLighting::Night = night;

    Shape floor("Floor");
    floor.look = {.colour = night ? palette::Asphalt : palette::Paving, .roughness = 0.9f};
    floor.Quad({-60, 0, -60}, {-60, 0, 60}, {60, 0, 60}, {60, 0, -60});
    scene.Add("Floor")
        .Add<MeshRenderer>(Mesh::Make(std::move(floor.mesh)), Material::Shared("solid", "Solid"))
        .SetShadows(false, true);
    if (night) {
        Object& lantern = scene.Add("Lantern");
        lantern.SetPose({-14, 8, 12}, LookAlong({1, -0.5f, -0.75f}));
        auto& light = lantern.Add<Light>();
        light.kind = Light::Kind::Spot;
        light.intensity = 420'000;
        light.colour = {1, 0.74f, 0.42f};
        light.reach = 50;
    }

    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>().fieldOfView = 11;
}

void LookFrom(const float3& middle, const float3& away) {
    Camera::Main()->Owner().SetPose(middle + away, LookAlong(-away));
}

// From the left, with the whole bus in the picture.
void AimAtBus(const BusShape& bus) {
    const float length = bus.Front() - bus.Back();
    LookFrom(
        {0, bus.outline.top * 0.47f, (bus.Front() + bus.Back()) / 2 + (behind ? -0.45f : 0.35f)},
        Unit(float3(-1, 0.17f, behind ? -1.1f : 0.8f)) * (length * 1.9f + 10.5f));
}

// From before the nose or behind the tail, wherever it is.
void AimAtPart(const Object& part) {
    const Bounds& box = part.Get<MeshRenderer>()->GetMesh()->Box();
    const float3 middle = part.ToWorld(box.Centre());
    LookFrom(middle, Unit(float3(-0.25f, 0.1f, middle.z < 0 ? -1 : 1)) *
                         (2 + 4.2f * glm::length(box.high - box.low)));
}

PictureData Photograph(
    const std::string& body, const std::string& livery, const std::string& part, Text& label) {
    const BusShape& shape = *BusShapeOf(body);
    Object& bus = *Place("Corva/Buses/" + body);
    const int index = int(std::ranges::find(LiveryNames(), livery) - LiveryNames().begin());
    CorvaSave company;
    company.companyName = "PO Talvik TRANS";
    BusState record;
    record.uid = index;
    record.livery = index;
    CorvaLivery::Apply(bus, company, record);
    CorvaLivery::Finish(index, LiveryPicture::Draw(CorvaLivery::MakerOf(index)));
    if (Object* beams = bus.Child("TC_FakeLamps")) beams->SetActive(night);
    bus.Get<CarLights>()->Set(night);

    AimAtBus(shape);
    if (Object* fitted = bus.Below(part)) {
        fitted->SetActive(true);
        const float wide = glm::length(fitted->Get<MeshRenderer>()->GetMesh()->Box().high);
        if (wide < 3) AimAtPart(*fitted);
    }
    label.Set((part.empty() ? livery : part) + "  " + body);
    World::Step();
    World::Step();
    Graphics::Draw(Canvas::Quads());
    PictureData photo = Graphics::Picture();
    bus.Destroy();
    World::Step();
    return photo;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return 2;
    const std::vector<std::string> chosen(arguments + 2, arguments + count);
    const auto named = [&](std::string_view word) { return std::ranges::count(chosen, word) > 0; };
    const auto among = [&](const std::vector<std::string>& all) {
        std::vector<std::string> found;
        std::ranges::copy_if(all, std::back_inserter(found), named);
        return found;
    };
    behind = named("behind");
    night = named("night");
    std::vector<std::string> parts;
    for (const BusMod& mod : BusMods()) {
        for (int variant = 1; named(mod.key) && variant <= mod.variants; ++variant)
            parts.push_back(ModName(mod, variant));
    }
    bodies = among(AllBodies());
    liveries = among(LiveryNames());
    if (parts.empty()) {
        parts = {""};
        if (bodies.empty()) bodies = AllBodies();
        if (liveries.empty()) liveries = LiveryNames();
    }
    if (bodies.empty()) bodies = {"exec"};
    if (liveries.empty()) liveries = {LiveryNames()[CorvaLivery::DefaultLivery]};

    const int cells = static_cast<int>(bodies.size() * liveries.size() * parts.size());
    const int columns = std::min(cells, cells > 4 ? 5 : 2), rows = (cells + columns - 1) / columns;
    const int2 cell = cells > 4 ? int2(480, 270) : cells > 1 ? int2(640, 360) : int2(1280, 720);

    PrepareDriver();
    Device::Now().screen = cell;
    Device::Now().safeArea = {0, 0, cell};
    if (!Graphics::Open({.width = cell.x, .height = cell.y})) return 1;
    Quality::SetLevel(2);
    Quality::Now().antiAliasing = 4;  // also where the processor draws
    Quality::Now().softShade = true;
    AddBusTemplates();
    Scenes::SetTable({{"Studio", "Studio", BuildStudio, StudioAssets}});
    if (!Scenes::LoadNow("Studio")) return 1;
    Text& label = AddText(*Canvas::Make("Label").Get<Box>(), "",
        {.pos = {24, -18},
            .size = {900, 80},
            .font = 44,
            .color = Hex(night ? palette::Cream : palette::Navy),
            .bold = true});

    PictureData sheet = PictureData::Filled(columns * cell.x, rows * cell.y);
    int i = 0;
    const auto add = [&](const PictureData& photo) {
        const int left = i % columns * cell.x, low = (rows - 1 - i / columns) * cell.y;
        for (int y = 0; y < cell.y; y++) {
            std::copy_n(&photo.pixels[size_t(y) * cell.x], cell.x,
                &sheet.pixels[size_t(low + y) * sheet.width + left]);
        }
        i++;
    };
    for (const std::string& body : bodies) {
        for (const std::string& livery : liveries) {
            for (const std::string& part : parts)
                add(Photograph(body, livery, part, label));
        }
    }
    World::Clear();
    Graphics::Close();
    const std::vector<uint8_t> png = WritePng(sheet);
    const std::string_view bytes(reinterpret_cast<const char*>(png.data()), png.size());
    return Files::Write(arguments[1], bytes) ? 0 : 1;
}
