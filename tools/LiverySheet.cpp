// Shows liveries side by side, see tools/livery-sheet.
#include "content/buses/BusShape.h"
#include "content/buses/Buses.h"
#include "content/liveries/Flank.h"
#include "content/liveries/Liveries.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Files.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/WorldText.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/window/Run.h"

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
bool behind = false;

std::vector<Asset> StudioAssets() {
    std::vector<Asset> assets = BusAssets(bodies);
    assets.push_back(SkyAsset("day"));
    return assets;
}

void BuildStudio(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Day();
    AddSun(scene);

    Shape floor("Floor");
    floor.look = {.colour = palette::Paving, .roughness = 0.9f};
    floor.Quad({-60, 0, -60}, {-60, 0, 60}, {60, 0, 60}, {60, 0, -60});
    scene.Add("Floor")
        .Add<MeshRenderer>(Mesh::Make(std::move(floor.mesh)), Material::Shared("solid", "Solid"))
        .SetShadows(false, true);

    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>().fieldOfView = 11;
}

// From the left, with the whole bus in the picture.
void Aim(const BusShape& bus) {
    const float length = bus.Front() - bus.Back();
    const float3 middle{
        0, bus.outline.top * 0.47f, (bus.Front() + bus.Back()) / 2 + (behind ? -0.45f : 0.35f)},
        from = Unit(float3(-1, 0.17f, behind ? -1.1f : 0.8f)) * (length * 1.9f + 10.5f);
    Camera::Main()->Owner().SetPose(middle + from, LookAlong(-from));
}

// The company's name, where the game will write it.
void WriteName(Object& bus, const BusShape& shape, const std::string& livery) {
    const BodySkin skin(shape.outline);
    const Spot spot = skin.OfLivery(-1, NamePlace, 0.012f);
    const float width = glm::distance(
                    skin.OfLivery(-1, NamePlace + float2(NameSize.x, 0)).place, spot.place),
                height = glm::distance(
                    skin.OfLivery(-1, NamePlace + float2(0, NameSize.y)).place, spot.place);
    Object& side = bus.Add("Name");
    side.SetLocalPosition(spot.place);
    side.SetLocalRotation(LookAlong(-spot.normal));
    constexpr float Fine = 0.05f;  // letters have whole sizes, so they are large and made small
    side.SetLocalScale(float3(Fine));
    WorldText& text = side.Add<WorldText>();
    text.SetFormat({.font = LetteringFont(livery),
        .size = 100,
        .align = Align::Centre,
        .bestFit = true,
        .smallest = 1,
        .largest = 100});
    constexpr float Line = 1.6f;  // capitals alone fill the place, as on buses
    text.SetBox(float2(width, height * Line) / Fine);
    text.SetColour(Hex(LetteringColour(livery)));
    text.Set("TALVIK TRANS");
}

PictureData Photograph(const std::string& body, const std::string& livery, Text& label) {
    Object& bus = *Place("Corva/Buses/" + body);
    Aim(*BusShapeOf(body));
    WriteName(bus, *BusShapeOf(body), livery);
    const Ref<Texture> picture = Texture::Make(DrawLivery(livery), {.mipmaps = true});
    for (MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
        for (const Ref<Material>& material : part->Materials()) {
            if (material->Shader() == "paint") material->Set("_BaseMap", picture);
        }
    }
    label.Set(livery + "  " + body);
    World::Step();
    Graphics::Draw(Canvas::Quads());
    PictureData photo = Graphics::Picture();
    bus.Destroy();
    World::Step();
    picture->Destroy();
    return photo;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return 2;
    const std::vector<std::string> chosen(arguments + 2, arguments + count);
    const auto among = [&](const std::vector<std::string>& all) {
        std::vector<std::string> found;
        std::ranges::copy_if(all, std::back_inserter(found), [&](const std::string& name) {
            return std::ranges::find(chosen, name) != chosen.end();
        });
        return found.empty() ? all : found;
    };
    behind = std::ranges::find(chosen, "behind") != chosen.end();
    bodies = among(AllBodies());
    liveries = among(LiveryNames());

    const int cells = static_cast<int>(bodies.size() * liveries.size());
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
            .color = Hex(palette::Navy),
            .bold = true});

    PictureData sheet = PictureData::Filled(columns * cell.x, rows * cell.y);
    int i = 0;
    for (const std::string& body : bodies) {
        for (const std::string& livery : liveries) {
            const PictureData photo = Photograph(body, livery, label);
            const int left = i % columns * cell.x, low = (rows - 1 - i / columns) * cell.y;
            for (int y = 0; y < cell.y; y++) {
                std::copy_n(&photo.pixels[size_t(y) * cell.x], cell.x,
                    &sheet.pixels[size_t(low + y) * sheet.width + left]);
            }
            i++;
        }
    }
    World::Clear();
    Graphics::Close();
    const std::vector<uint8_t> png = WritePng(sheet);
    const std::string_view bytes(reinterpret_cast<const char*>(png.data()), png.size());
    return Files::Write(arguments[1], bytes) ? 0 : 1;
}
