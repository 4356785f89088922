#include "vehicles/driving/controls/DriveControls.h"

#include "engine/base/Preferences.h"
#include "engine/canvas/Kit.h"
#include "engine/device/Input.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/controls/GameInput.h"
#include "vehicles/driving/controls/Setir.h"

namespace {

constexpr Colour Ground{0.043f, 0.086f, 0.19f, 0.62f}, Rim{0.62f, 0.69f, 0.8f, 0.55f};
constexpr Colour Lit{0.95f, 0.71f, 0.19f, 0.92f}, Warning{0.75f, 0.16f, 0.14f, 0.95f};
constexpr float Corner = 14;

// A dark plate within a thin line.
Box& AddPlate(Box& parent, BoxStyle style) {
    style.color = Rim;
    style.corner = Corner;
    Box& plate = parent.Add(style);
    Box& ground = plate.Add(
        {.name = "Ground", .color = Ground.WithAlpha(0.9f), .corner = Corner - 1.5f});
    ground.Fill(1.5f);
    ground.Get<Image>()->takesTouches = false;
    return plate;
}

Image& AddIcon(Box& plate, const char* icon, float size) {
    Image& image = AddImage(plate, {Texture::Packaged(icon)},
        {.name = "Icon",
            .anchor = {0.5f, 0.5f},
            .size = float2(size),
            .color = Colour{1, 1, 1, 1}});
    image.takesTouches = false;
    return image;
}

// Acts while it is held.
void AddHeld(Box& parent, const BoxStyle& style, const char* icon, std::function<void(bool)> hold) {
    Box& plate = AddPlate(parent, style);
    AddIcon(plate, icon, style.size.y * 0.6f);
    auto* ground = plate.Owner().Child("Ground")->Get<Image>();
    auto& events = plate.Owner().Add<PointerEvents>();
    const auto call = [=](bool held) {
        return [=](const PointerEvent&) {
            ground->SetColor(held ? Lit : Ground.WithAlpha(0.9f));
            hold(held);
        };
    };
    events.down.push_back(call(true));
    events.up.push_back(call(false));
}

// Over the instruments.
Object& AddNotice(Box& box, std::string words, Colour color) {
    Box& notice = box.Add({.name = "Notice",
        .anchor = {0.5f, 0},
        .pos = {0, 204},
        .size = {420, 40},
        .color = color,
        .corner = Corner});
    AddText(notice, std::move(words),
        {.anchor = {0.5f, 0.5f},
            .size = {400, 34},
            .font = 18,
            .align = Align::Centre,
            .bestFitFrom = 11,
            .translate = true});
    return notice.Owner();
}

}  // namespace

DriveControls& DriveControls::Add(Box& screen, Vehicle& driven, DriveCamera& eye) {
    Box& box = screen.Add({.name = "DriveControls"});
    box.Fill();
    auto& controls = box.Owner().Add<DriveControls>();
    controls.eye = eye;
    controls.AddSteering(box);
    controls.AddPedals(box);
    controls.AddGears(box);
    controls.AddGlances(box);
    controls.transmission->InitPlayer(driven);
    return controls;
}

void DriveControls::AddSteering(Box& box) {
    constexpr float ArrowSize = 104;
    Box& both = box.Add({.name = "SteeringArrows"});
    both.Fill();
    const auto add = [&](const char* name, const char* icon, float x, float steers) {
        AddHeld(both, {.name = name, .anchor = {0, 0}, .pos = {x, 24}, .size = float2(ArrowSize)},
            icon, [steers](bool held) { GameInput::steerAmount = held ? steers : 0; });
    };
    add("Left", "Driving/ArrowLeft", 24, -1);
    add("Right", "Driving/ArrowRight", 24 + ArrowSize + 14, 1);

    constexpr float Size = 232;
    Box& round = box.Add({.name = "SteeringWheels",
        .anchor = {0, 0},
        .pivot = float2(0.5f),
        .pos = {20 + Size / 2, 18 + Size / 2},
        .size = float2(Size),
        .color = Colour{0, 0, 0, 0}});
    Image& look = AddImage(round, {Texture::Packaged("Driving/SteeringWheel")},
        {.name = "Steer",
            .anchor = {0.5f, 0.5f},
            .size = float2(Size),
            .color = Colour{1, 1, 1, 1}});
    look.takesTouches = false;
    look.Owner().Add<Group>();
    round.Owner().Add<Setir>().look = look.Component::Get<Box>();
    arrows = both.Owner();
    wheel = round.Owner();
    ShowSteering();
}

// A computer cannot be tilted, so who has chosen that has the wheel.
void DriveControls::ShowSteering() {
    const bool byArrows = Preferences::GetText("Controller") == "Arrow";
    if (arrows) arrows->SetActive(byArrows);
    if (wheel) wheel->SetActive(!byArrows);
}

void DriveControls::AddPedals(Box& box) {
    const auto add = [&](const char* name, float2 pos, float2 size, const char* icon) {
        Box& plate = AddPlate(box, {.name = name, .anchor = {1, 0}, .pos = pos, .size = size});
        Image& fill = *plate.Add({.name = "Fill", .color = Lit, .corner = Corner - 3}).Get<Image>();
        fill.Component::Get<Box>()->Fill(3);
        fill.takesTouches = false;
        fill.kind = Image::Kind::Filled;
        fill.fillFrom = Image::FillFrom::Bottom;
        fill.SetFill(0);
        AddIcon(plate, icon, 58);
        auto& pedal = plate.Owner().Add<Pedal>();
        pedal.tints = ButtonTints::None();
        pedal.shown = fill;
        return Ref(&pedal);
    };
    accelerator = add("Accelerator", {-24, 24}, {84, 176}, "Driving/Accelerator");
    accelerator->staysForMouse = true;
    accelerator->Keep(
        accelerator->OnChange.Listen([this](float amount) { transmission->Accelerate(amount); }));
    brake = add("Brake", {-24 - 84 - 14, 24}, {104, 132}, "Driving/Brake");
    brake->Keep(brake->OnChange.Listen([](float amount) { GameInput::brakeAmount = amount; }));
}

void DriveControls::AddGears(Box& box) {
    transmission = box.Owner().Add<TransmissionManager>();
    constexpr float Width = 46, Height = 44;
    Box& plate = AddPlate(box, {.name = "Gears",
                                   .anchor = {1, 0},
                                   .pos = {-24, 214},
                                   .size = {4 * Width + 10, Height + 8}});
    using Manager = TransmissionManager;
    constexpr std::pair<const char*, void (Manager::*)()> Gears[] = {
        {"P", &Manager::TombolTransmissionP}, {"R", &Manager::TombolTransmissionR},
        {"N", &Manager::TombolTransmissionN}, {"D", &Manager::TombolTransmissionD}};
    float x = 5 + Width / 2;
    for (size_t i = 0; i < std::size(Gears); ++i, x += Width) {
        Button& button = AddButton(plate, Gears[i].first,
            {.name = std::string("Gear") + Gears[i].first,
                .anchor = {0, 0.5f},
                .pos = {x, 0},
                .size = {Width, Height},
                .font = 26,
                .color = Colour{0, 0, 0, 0}},
            [this, press = Gears[i].second] {
                accelerator->Press(0);
                (transmission.Get()->*press)();
            });
        transmission->letters[i] = button.Owner().Below<Text>(Find::All);
    }

    Box& lever = AddPlate(box, {.name = "Handbrake",
                                   .anchor = {1, 0},
                                   .pos = {-24 - 4 * Width - 20, 214},
                                   .size = {60, Height + 8}});
    transmission->HandBrakeImage = AddIcon(lever, "Driving/Handbrake", 38);
    lever.Owner().Add<Button>().OnClick([this] { transmission->TombolHandBrake(); });

    transmission->warningBrake = AddNotice(box, "Release the handbrake first", Warning);
    stays = AddNotice(box, "The accelerator stays down until you brake", Ground.WithAlpha(0.9f));
    stays->SetActive(false);
}

void DriveControls::AddGlances(Box& box) {
    Box& both = box.Add({.name = "Glances"});
    both.Fill();
    glances = both.Owner();
    const auto add = [&](const char* name, float side, const char* icon,
                         bool DriveCamera::*glance) {
        AddHeld(both,
            {.name = name,
                .anchor = {side, 0.5f},
                .pos = {side > 0 ? -24.0f : 24.0f, 0},
                .size = {60, 84}},
            icon, [this, glance](bool held) {
                if (eye) eye.Get()->*glance = held;
            });
    };
    add("LookLeft", 0, "Driving/ArrowLeft", &DriveCamera::lookLeft);
    add("LookRight", 1, "Driving/ArrowRight", &DriveCamera::lookRight);
}

void DriveControls::OnFrame(float) {
    if (eye) glances->SetActive(eye->mode == DriveCamera::Mode::Driver);
    // Who brakes does not want to go on as the mouse has left it.
    if (brake->Pressed() > 0 || Input::Held(Key::Space) || Input::Axis("Vertical") < 0)
        accelerator->Press(0);

    // Said once: from then on it is handy. Who stands on the handbrake hears of that first.
    static bool told = false;
    if (told || accelerator->Pressed() == 0 || !Input::Fingers().empty()) return;
    if (transmission->handBrake) return;
    told = true;
    stays->SetActive(true);
    AfterReal(4, [this] { stays->SetActive(false); });
}

void DriveControls::Release() {
    if (accelerator) accelerator->Press(0);
    if (brake) brake->Press(0);
    if (stays) stays->SetActive(false);
    GameInput::steerAmount = 0;
}
