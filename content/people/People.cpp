#include "content/people/People.h"

#include "content/people/Belongings.h"
#include "engine/drawing/DetailLevels.h"
#include "people/SitVariety.h"

namespace {

using Head = Figure::Head;
using Below = Figure::Below;

constexpr uint32_t Fair = 0xC89468, Tan = 0xB07C55, Brown = 0x9A6A48;
constexpr Build Woman{.height = 1.58f, .girth = 0.95f, .shoulders = 0.91f, .vigour = 0.86f},
    Boy{.height = 1.66f, .girth = 0.92f, .shoulders = 0.97f, .legs = 1.02f, .vigour = 1.05f},
    OldMan{.height = 1.61f, .girth = 1.08f, .stoop = 13, .vigour = 0.72f},
    Child{.height = 1.20f,
        .girth = 1.02f,
        .shoulders = 0.92f,
        .legs = 0.94f,
        .head = 1.28f,
        .vigour = 1.08f};

const Figure Looks[] = {
    {.name = "Headscarf",
        .build = Woman,
        .head = Head::Scarf,
        .below = Below::Skirt,
        .longSleeves = true,
        .tunic = true,
        .skin = Tan,
        .upper = 0x2F7D86,
        .lower = 0x225860,
        .headwear = 0xE9DCC6},
    {.name = "Student",
        .build = Boy,
        .tucked = true,
        .skin = Tan,
        .upper = 0xEFEBE0,
        .lower = 0x6C7480,
        .shoes = 0x1B1C1F},
    {.name = "OldMan",
        .build = OldMan,
        .head = Head::Peci,
        .longSleeves = true,
        .skin = Brown,
        .hair = 0xA8A49C,
        .upper = 0xA8552F,
        .lower = 0x3A3630,
        .headwear = 0x1C1E24,
        .shoes = 0x5B3A26},
    {.name = "Child",
        .build = Child,
        .head = Head::Cap,
        .below = Below::Shorts,
        .tucked = true,
        .skin = Tan,
        .upper = 0xF0ECE2,
        .lower = palette::Red,
        .headwear = palette::Red,
        .shoes = 0x1B1C1F},
    {.name = "Uniform",
        .build = {.height = 1.69f, .girth = 1.02f, .shoulders = 1.02f, .fingers = true},
        .head = Head::Cap,
        .tucked = true,
        .badges = true,
        .skin = Tan,
        .upper = 0x3E5C82,
        .lower = 0x1B2536,
        .headwear = palette::Navy,
        .shoes = 0x141416},
    {.name = "Traveller",
        .build = Woman,
        .head = Head::LongHair,
        .longSleeves = false,
        .skin = Fair,
        .upper = palette::Red,
        .lower = 0x33415C,
        .shoes = 0xE9E2D4},
    {.name = "Father",
        .build = {.height = 1.71f, .girth = 1.12f, .shoulders = 1.03f, .vigour = 0.95f},
        .skin = Brown,
        .upper = 0x3F7C74,
        .lower = 0x4A463F,
        .shoes = 0x3A2A20},
    {.name = "Grandmother",
        .build = {.height = 1.52f, .girth = 1.12f, .shoulders = 0.92f, .stoop = 9, .vigour = 0.62f},
        .head = Head::Bun,
        .below = Below::Skirt,
        .longSleeves = true,
        .skin = Tan,
        .hair = 0x8E8A84,
        .upper = 0xC9774B,
        .lower = 0x5A3A2C,
        .shoes = 0x7A5A3C},
    {.name = "Mechanic",
        .build = {.height = 1.68f, .girth = 1.06f, .shoulders = 1.04f, .fingers = true},
        .head = Head::Cap,
        .tucked = true,
        .skin = Brown,
        .upper = 0x2F5D8C,
        .lower = 0x2A4F78,
        .headwear = palette::Orange,
        .shoes = 0x2B2420},
};

// What else each of them wears, in the order of the looks; 0 is as above.
struct Colours {
    uint32_t upper = 0, lower = 0, headwear = 0;
};
constexpr Colours Others[][std::size(Looks)] = {
    {{0xA65C6E, 0x5A3340, 0xEBD3CB}, {0x5E7FA6, 0x2E4168}, {0x2F6B57, 0x2B2E36},
        {0xE0A83A, 0x3B5A7A, 0x3B5A7A}, {0xD9CDB0, 0x3B2F2A, palette::Red}, {0xC9912F, 0x4A3B33},
        {0xE2D8C3, 0x2F3B52}, {0x7C8F55, 0x3C3F2E}, {0x7A3B2C, 0x6B3427}},
    {{0x6B7F4F, 0x3F4A38, 0xDCC9A2}, {0xB5654A, 0x3A3E46}, {0xE6DDC8, 0x5B4636},
        {0x4B8F7A, 0x4B5F9A, 0x4B5F9A}, {}, {0x3C7F88, 0x2A2F3A}, {0x8F4A3C, 0x35383F},
        {0xD9A9A0, 0x5C3B45}, {0x4C5A52, 0x424E47}},
};

std::vector<Figure> InAllColours() {
    std::vector<Figure> all(std::begin(Looks), std::end(Looks));
    for (const auto& colours : Others) {
        for (size_t i = 0; i < std::size(Looks); ++i) {
            Figure& figure = all.emplace_back(Looks[i]);
            figure.name += " " + std::to_string((all.size() - 1) / std::size(Looks) + 1);
            const auto wear = [](uint32_t& own, uint32_t other) {
                if (other) own = other;
            };
            wear(figure.upper, colours[i].upper);
            wear(figure.lower, colours[i].lower);
            wear(figure.headwear, colours[i].headwear);
        }
    }
    return all;
}

constexpr size_t PassengerMark = 2;  // "F_" or "M_"

const Figure& Named(std::string_view name) {
    return *std::ranges::find(Figures(), name, &Figure::name);
}

std::string MeshName(const Figure& figure, int detail) {
    return "People/" + figure.name + "/" + std::to_string(detail);
}

}  // namespace

std::span<const Figure> Figures() {
    static const std::vector<Figure> all = InAllColours();
    return all;
}

// One look in all its colours.
Asset LookAsset(size_t look, int detail) {
    std::vector<Figure> colours;
    for (size_t i = look; i < Figures().size(); i += std::size(Looks))
        colours.push_back(Figures()[i]);
    const std::string name = MeshName(colours.front(), detail);
    return MeshesAsset(name, [colours, detail] {
        std::vector<MeshData> meshes = MakeFigures(colours, detail);
        for (size_t i = 0; i < colours.size(); ++i)
            meshes[i].name = MeshName(colours[i], detail);
        return meshes;
    });
}

std::vector<Asset> PeopleAssets() {
    std::vector<Asset> assets;
    for (size_t look = 0; look < std::size(Looks); ++look) {
        for (int detail = 0; detail < 3; ++detail)
            assets.push_back(LookAsset(look, detail));
        assets.push_back(MovesAsset("Moves of " + Looks[look].name, Looks[look].build));
    }
    for (const Figure& figure : Figures()) {
        assets.push_back(MeshAsset("People/" + figure.name + "/Telephone",
            [&figure] { return MakeTelephone(*MakeSkeleton(figure.build)); }));
    }
    std::ranges::move(LuggageAssets(), std::back_inserter(assets));
    return assets;
}

void AddPeopleTemplates() {
    AddTemplate("Corva/Characters/BusDriverSeat",
        [](Object& driver) { AddPerson(driver, Named("Uniform")).Play("Drive"); });
    AddTemplate("Corva/Characters/Conductor",
        [](Object& conductor) { AddPerson(conductor, Named("Uniform 2")); });
    for (const char* mechanic : {"Mechanic", "Mechanic 2", "Mechanic 3"}) {
        AddTemplate("Corva/Characters/" + std::string(mechanic),
            [](Object& body) { AddPerson(body, Named(body.name)).Play("Repair"); });
    }
    for (const std::string& passenger : PassengerTemplates()) {
        AddTemplate(passenger, [](Object& body) {
            AddPerson(body, Named(std::string_view(body.name).substr(PassengerMark)));
        });
    }
}

std::vector<std::string> PassengerTemplates() {
    std::vector<std::string> names;
    for (const Figure& figure : Figures()) {
        const bool works = figure.build.fingers;
        if (works) continue;
        const bool woman = figure.below == Below::Skirt || figure.head == Head::LongHair;
        names.push_back("Corva/Characters/" + std::string(woman ? "F_" : "M_") + figure.name);
    }
    return names;
}

Animator& AddPerson(Object& object, const Figure& figure) {
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    auto& animator = object.Add<Animator>();
    animator.moves = MovesFor(figure.build);
    object.Add<SitVariety>().movesWith = [&build = figure.build](std::string_view clip) {
        return MovesFor(build, clip);
    };

    auto& telephone = object.Add<MeshRenderer>(
        Mesh::Named("People/" + figure.name + "/Telephone"), solid);
    telephone.SetVisible(false);
    telephone.SetShadows(false, true);
    animator.bodies.push_back(telephone);
    object.Add<Telephone>().shown = telephone;

    // Under a roof the sun makes no shadow, and without one people float.
    auto& blob = object.Add("BlobShadow")
                     .Add<MeshRenderer>(UnitQuad(), Material::Shared("blob", "BlobShadow"));
    blob.SetShadows(false, false);
    const float wide = 0.85f * figure.build.Scale();
    blob.Owner().SetLocalPosition({0, 0.012f, 0.02f});
    blob.Owner().SetLocalRotation(Euler(90, 0));
    blob.Owner().SetLocalScale({wide, wide, 1});

    // Shares of the picture's height: up to about 20 metres, 60 metres, and then gone.
    constexpr float Levels[] = {0.12f, 0.04f, 0.014f};
    auto& levels = object.Add<DetailLevels>();
    for (int detail = 0; detail < 3; ++detail) {
        auto& body = object.Add<MeshRenderer>(Mesh::Named(MeshName(figure, detail)), solid);
        animator.bodies.push_back(body);
        levels.levels.push_back({Levels[detail], {body}});
        if (detail < 2) levels.levels.back().renderers.push_back(blob);
    }
    levels.levels.front().renderers.push_back(telephone);
    return animator;
}
