#include "driving/delivery/screen/ScreenKit.h"
#include "driving/train/SpeedLimit.h"
#include "driving/train/TrainCanvas.h"
#include "engine/base/TX.h"

// How the screen of a train's driver is laid out.

namespace {

constexpr Colour Red{0.75f, 0.16f, 0.14f, 0.96f};
constexpr float BoardWidth = 520, BoardHeight = 112;

struct Lever {
    const char* name;
    float side, inwards;  // of the screen, and how far from it
    Colour colour;
    std::vector<const char*> notches;  // from below
};

// A slider that stands upright, with its notches beside it.
Slider& AddLever(Box& screen, const Lever& lever) {
    constexpr float Way = 190, Head = 26, Width = 116, Height = 284;
    const float right = lever.side > 0 ? -1 : 1;
    Box& plate = AddPlate(screen, {.name = std::string(lever.name) + " plate",
                                      .anchor = {lever.side, 0},
                                      .pos = {right * lever.inwards, 20},
                                      .size = {Width, Height}});
    const float lowest = 30 + Head / 2, apart = (Way - Head) / float(lever.notches.size() - 1);
    for (size_t i = 0; i < lever.notches.size(); ++i) {
        const float up = lowest + apart * float(i);
        plate.Add({.name = "Mark",
            .anchor = {0, 0},
            .pivot = float2(0, 0.5f),
            .pos = {10, up},
            .size = {58, 2},
            .color = Cream.WithAlpha(0.3f)});
        AddText(plate, lever.notches[i],
            {.anchor = {1, 0},
                .pivot = float2(1, 0.5f),
                .pos = {-10, up},
                .size = {32, 22},
                .font = 15,
                .color = Quiet,
                .align = Align::Right});
    }
    Box& way = plate.Add({.name = lever.name,
        .anchor = {0, 0},
        .pivot = float2(0.5f),
        .pos = {39, 30 + Way / 2},
        .size = {Way, 58},
        .color = Colour{0, 0, 0, 0}});
    way.SetTurn(90);
    way.Add({.name = "Slot",
        .anchor = {0, 0.5f},
        .anchorTo = float2(1, 0.5f),
        .size = {0, 10},
        .color = Colour{0.01f, 0.02f, 0.05f, 0.9f},
        .corner = 5});
    Box& area = way.Add(
        {.name = "Fill Area", .anchor = {0, 0}, .anchorTo = float2(1, 1), .size = {-Head, 0}});
    area.Add({.name = "Fill",
        .anchor = {0, 0.5f},
        .size = {0, 6},
        .color = lever.colour.WithAlpha(0.8f),
        .corner = 3});
    Box& head = area.Add({.name = "Handle",
        .anchor = {0, 0.5f},
        .pivot = float2(0.5f),
        .size = {Head, 58},
        .color = lever.colour,
        .corner = 9});
    head.Add({.name = "Shine",
        .anchor = {0.5f, 0.5f},
        .size = {3, 40},
        .color = Colour{1, 1, 1, 0.45f},
        .corner = 1.5f});

    // The notch that is set stands above the lever, upright again.
    Text& notch = AddText(way, "",
        {.name = "Notch",
            .anchor = {1, 0.5f},
            .pivot = float2(0.5f),
            .pos = {30, -19},
            .size = {100, 40},
            .font = 32,
            .color = lever.colour,
            .align = Align::Centre,
            .bold = true});
    notch.Component::Get<Box>()->SetTurn(-90);
    return way.Owner().Add<Slider>();
}

void AddReverse(Box& screen, TrainCanvas& canvas) {
    Box& plate = AddPlate(
        screen, {.name = "Reverse", .anchor = {1, 0}, .pos = {-148, 20}, .size = {64, 64}});
    canvas.reverseSpriteD = {Texture::Packaged("Driving/TrainForward")};
    canvas.reverseSpriteR = {Texture::Packaged("Driving/TrainReverse")};
    canvas.reverseImage = AddImage(plate, canvas.reverseSpriteD,
        {.name = "Icon", .anchor = {0.5f, 0.5f}, .size = {44, 44}, .color = Colour{1, 1, 1, 1}});
    canvas.reverseImage->takesTouches = false;
    canvas.reverseToggle = plate.Owner().Add<Toggle>();
}

void AddBoard(Box& screen, TrainCanvas& canvas) {
    Box& board = AddPlate(screen,
        {.name = "Board", .anchor = {0.5f, 0}, .pos = {0, 20}, .size = {BoardWidth, BoardHeight}});
    canvas.speedText = AddText(board, "00",
        {.name = "Speed",
            .pos = {10, -14},
            .size = {118, 66},
            .font = 58,
            .color = Cream,
            .align = Align::Right,
            .bold = true});
    AddText(board, "km/h",
        {.pos = {62, -78}, .size = {66, 22}, .font = 16, .color = Quiet, .align = Align::Right});
    board.Add({.name = "Line",
        .anchor = {0, 0.5f},
        .pos = {146, 0},
        .size = {2, BoardHeight - 32},
        .color = PlateRim});

    AddText(board, "Next station",
        {.pos = {166, -14}, .size = {220, 20}, .font = 14, .color = Quiet, .translate = true});
    canvas.nextStationText = AddText(board, "-",
        {.name = "Next",
            .pos = {166, -34},
            .size = {230, 34},
            .font = 26,
            .color = Gold,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 14});
    canvas.nextStationDistanceText = AddText(board, "-",
        {.name = "Distance",
            .anchor = {1, 1},
            .pos = {-16, -36},
            .size = {104, 30},
            .font = 22,
            .color = Cream,
            .align = Align::Right});
    canvas.originStationText = AddText(board, "-",
        {.name = "From",
            .pos = {166, -76},
            .size = {140, 22},
            .font = 15,
            .color = Quiet,
            .bestFitFrom = 10});
    AddText(board, "→",
        {.pos = {312, -76}, .size = {26, 22}, .font = 15, .color = Quiet, .align = Align::Top});
    canvas.destinationStationText = AddText(board, "-",
        {.name = "To",
            .pos = {344, -76},
            .size = {160, 22},
            .font = 15,
            .color = Quiet,
            .bestFitFrom = 10});
}

void AddSpeedLimit(Box& screen) {
    constexpr float Size = 64;
    Box& ring = screen.Add({.name = "SpeedLimit",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f, 0),
        .pos = {BoardWidth / 2 + 48, 44},
        .size = float2(Size),
        .color = Red,
        .corner = Size / 2});
    Box& plate = ring.Add({.name = "Plate", .color = Cream, .corner = Size / 2 - 7});
    plate.Fill(7);
    Text& limit = AddText(plate, "80",
        {.anchor = {0.5f, 0.5f},
            .size = {46, 34},
            .font = 25,
            .color = Colour{0.05f, 0.06f, 0.08f, 1},
            .align = Align::Centre,
            .bold = true});
    ring.Owner().Add<SpeedLimitUI>().speedLimitText = limit;
}

void AddPanels(Box& screen, TrainCanvas& canvas) {
    Box& warning = AddPlate(screen,
        {.name = "BrakeWarning",
            .anchor = {0.5f, 0},
            .pos = {0, 20 + BoardHeight + 10},
            .size = {300, 36}},
        Red);
    AddText(warning, "The brakes are on",
        {.anchor = {0.5f, 0.5f},
            .size = {280, 30},
            .font = 17,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 11,
            .translate = true});
    canvas.brakeWarningPanel = warning.Owner();

    Box& arrival = AddPlate(
        screen, {.name = "Arrival", .anchor = {0.5f, 0.5f}, .pos = {0, 60}, .size = {460, 190}});
    AddText(arrival, "You have arrived",
        {.anchor = {0.5f, 1},
            .pos = {0, -26},
            .size = {420, 44},
            .font = 32,
            .color = Gold,
            .align = Align::Centre,
            .bold = true,
            .bestFitFrom = 16,
            .translate = true});
    AddButton(arrival, "OK",
        {.name = "CloseArrival",
            .anchor = {0.5f, 0},
            .pos = {0, 50},
            .size = {180, 48},
            .font = 20,
            .color = Gold,
            .textColor = PlateGround.WithAlpha(1),
            .corner = 10},
        [panel = Ref(arrival.Owner())] { panel->SetActive(false); });
    canvas.arrivalModal = arrival.Owner();
}

}  // namespace

TrainCanvas& AddTrainCanvas(Box& screen) {
    auto& canvas = screen.Owner().Add<TrainCanvas>();
    Slider& brake = AddLever(screen, {"Brake", 0, 20, Red, {"R", "1", "2", "3", "4", "EB"}});
    Slider& throttle = AddLever(screen, {"Throttle", 1, 20, Gold, {"N", "1", "2", "3", "4", "5"}});
    canvas.brakeSlider = brake.Owner().Add<BrakeSlider>();
    canvas.throttleSlider = throttle.Owner().Add<ThrottleSlider>();
    canvas.throttleSlider->brakeSlider = canvas.brakeSlider;
    AddReverse(screen, canvas);
    AddBoard(screen, canvas);
    AddSpeedLimit(screen);
    AddPanels(screen, canvas);
    return canvas;
}
