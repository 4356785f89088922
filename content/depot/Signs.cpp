#include "content/depot/Signs.h"

#include "bus_company/depot/CorvaDepartureBoard.h"
#include "bus_company/depot/CorvaLevelVariant.h"
#include "content/buildings/Walls.h"

namespace {

constexpr int Last = CorvaLevelVariant::Last;
constexpr float East = 90, South = 180, West = -90;

// Above the clerks.
constexpr float3 BoardPlace{-43.15f - SignDepth, 2.45f, -30.5f};

constexpr Sign All[] = {
    {"First office", 0, 0, {-34.55f, 2.9f, -30.5f}, East, {5, 0.62f}},
    {"First office, back", 0, 0, {-47.6f, 4.05f, -30.5f}, West, {9, 1.3f}},
    {"City terminal", 1, 2, {-32.3f, 3.82f, -30.5f}, East, {8.6f, 1.1f}},  // on its porch
    {"City terminal, back", 1, 2, {-47.6f, 4.15f, -30.5f}, West, {8.6f, 1.1f}},
    {"Grand terminal", 3, Last, {-33.7f, 5.65f, -30.5f}, East, {12, 1.5f}},
    {"Grand terminal, back", 3, Last, {-47.5f, 5.65f, -30.5f}, West, {12, 1.5f}},
    {"Office", 3, Last, {8, 8.1f, -33.2f}, South, {8.6f, 1.2f}},
    {"Shed", 3, Last, {-24.9f, 7.6f, 15.9f}, West, {15, 1.7f}},
    {"Platform", 1, Last, {-14.5f, 5.7f, -15.4f}, South, {9, 1.1f}},
    {"SignCanvas", 0, Last, {-18.5f, 2.5f, -54.6f}, South, {9, 1.1f}, "GARASI BUS"},
};

std::string BoardOf(const Sign& sign) {
    return "Board " + std::string(sign.name);
}

}  // namespace

std::span<const Sign> Signs() {
    return All;
}

std::vector<Asset> BoardAssets() {
    std::vector<Asset> assets;
    for (const Sign& sign : All) {
        assets.push_back(MeshAsset(BoardOf(sign), [&sign] {
            Shape shape;
            AddSignBoard(shape, sign.size);
            return std::move(shape.mesh);
        }));
    }
    return assets;
}

void PlaceSign(Object& parent, const Sign& sign) {
    Object& board = parent.Add(sign.name);
    board.SetLocalPosition(sign.place);
    board.SetLocalRotation(Euler(0, sign.heading));
    board.Add<MeshRenderer>(Mesh::Named(BoardOf(sign)), Material::Shared("solid", "Solid"));

    AddWords(
        board, {"Words", sign.words, {0, 0}, sign.size - float2(0.5f, 0.1f), int(sign.size.y * 8)});
}

void PlaceDepartureBoard(Object& parent) {
    constexpr uint32_t Amber = 0xFFB82E, Quiet = 0x9FB0D0;
    constexpr float BoardPower = 1.5f;
    Object& board = parent.Add("DepartureBoard");
    board.SetLocalPosition(BoardPlace);
    board.SetLocalRotation(Euler(0, East));
    auto& departures = board.Add<CorvaDepartureBoard>();
    departures.title = AddWords(
        board, {"Title", "DEPARTURES", {0, 0.5f}, {7, 0.26f}, 2, Align::Centre, Amber});
    departures.title->Shine(BoardPower);

    struct Column {
        float left, width;
        const char *head, *words, *name;
        Ref<WorldText>& text;
        Colour colour = Hex(Amber);
    };
    std::vector<Column> columns{{-3.6f, 0.9f, "H_Time", "TIME", "Time", departures.colTime},
        {-2.6f, 2.6f, "H_Dest", "DESTINATION", "Dest", departures.colDest},
        {0.2f, 1.5f, "H_Bus", "BUS", "Bus", departures.colBus}};
    for (size_t i = 0; i < departures.colStatus.size(); ++i) {
        columns.push_back({1.9f, 1.7f, i ? nullptr : "H_Status", "STATUS", "Status",
            departures.colStatus[i], CorvaDepartureBoard::Colours[i]});
    }
    for (const Column& each : columns) {
        const float middle = -each.left - each.width / 2;  // who reads it looks against z
        if (each.head)
            AddWords(board, {each.head, each.words, {middle, 0.29f}, {each.width, 0.14f}, 1,
                                Align::Left, Quiet});
        each.text = AddWords(
            board, {each.name, "", {middle, -0.2f}, {each.width, 0.84f}, 1, Align::TopLeft});
        each.text->SetColour(each.colour);
        each.text->Shine(BoardPower);
    }
}
