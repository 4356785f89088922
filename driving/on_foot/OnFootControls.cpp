/*
 * Builds the buttons, the stick and the list of dances for going on foot, and hands them to the
 * manager. Presses go back to it through its button methods. The actions hold the manager by
 * reference, so it has to outlive the controls. Stick, jump and dances share one box that can be
 * hidden as a whole, while the buttons for getting in and out hang on the screen itself.
 */
#include "driving/on_foot/OnFootControls.h"

#include "engine/base/Number.h"
#include "engine/canvas/Kit.h"

namespace {

constexpr Colour Ground{0.043f, 0.086f, 0.19f, 0.9f}, Lit{0.95f, 0.71f, 0.19f, 0.95f},
    Ink{0.08f, 0.19f, 0.36f, 1};

// What differs between the round buttons. They are filled in by position, so the order of the
// fields matters.
struct Look {
    const char* name;
    const char* icon;
    float2 anchor, pos;
    float size = 92;
    Colour color = Ground;
};

Button& AddRound(Box& parent, const Look& look, std::function<void()> action) {
    Button& button = AddButton(parent, "",
        {.name = look.name,
            .anchor = look.anchor,
            .pos = look.pos,
            .size = float2(look.size),
            .color = look.color,
            .corner = look.size / 2},
        std::move(action));
    // The icon lets touches through to the button beneath. On a lit button it is dark, otherwise
    // white.
    AddImage(*button.Component::Get<Box>(), {Texture::Packaged(look.icon)},
        {.name = "Icon",
            .anchor = {0.5f, 0.5f},
            .size = float2(look.size * 0.52f),
            .color = look.color == Lit ? Ink : Colour{1, 1, 1, 1}})
        .takesTouches = false;
    return button;
}

Joystick& AddStick(Box& parent) {
    constexpr float Size = 232, Knob = 96;
    constexpr Colour Rim{0.62f, 0.69f, 0.8f, 0.55f}, Floor{0.043f, 0.086f, 0.19f, 0.53f};
    const auto round = [](Box& in, const char* name, float size, Colour colour) -> Box& {
        Box& disc = in.Add({.name = name,
            .anchor = {0.5f, 0.5f},
            .size = float2(size),
            .color = colour,
            .corner = size / 2});
        // Only the rim takes touches, as it holds the Joystick.
        disc.Get<Image>()->takesTouches = false;
        return disc;
    };
    Box& rim = parent.Add({.name = "Joystick",
        .anchor = {0, 0},
        .pivot = float2(0.5f),
        .pos = {140, 136},
        .size = float2(Size),
        .color = Rim,
        .corner = Size / 2});
    round(rim, "Ground", Size - 4, Floor);
    auto& stick = rim.Owner().Add<Joystick>();
    stick.area = {0.4f, 0.6f};  // above it a finger turns the view
    stick.knob = round(rim, "Knob", Knob, {0.95f, 0.71f, 0.19f, 0.92f});
    return stick;
}

// While the dances are open, Escape closes them.
class EscapeCloses : public Component {
public:
    Ref<Button> button;
    // Sits on the panel of dances, so the button hears Escape just while that panel is enabled.
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }

private:
    void Listen(bool on) {
        // The button is assigned after the component has been added, so there may be none yet when
        // it is first enabled.
        if (button) button->onEscape = on;
    }
};

Box& AddDances(Box& parent, CharacterManager& manager) {
    constexpr int Columns = 2;
    constexpr float Width = 150, High = 36, Gap = 5, Edge = 10;  // they end below the job's card
    // Rounds up, so an odd last dance gets a row of its own: 21 names in two columns make 11 rows.
    const int count = int(manager.DanceNames.size()), rows = (count + Columns - 1) / Columns;
    // The last gap is taken off and an edge added on both sides: 2 * 155 - 5 + 20 = 325 wide and
    // 11 * 41 - 5 + 20 = 466 high.
    Box& panel = parent.Add({.name = "DancePanel",
        .anchor = {1, 0},
        .pos = {-228, 132},  // between the telephone and the one who dances
        .size = {Columns * (Width + Gap) - Gap + 2 * Edge, rows * (High + Gap) - Gap + 2 * Edge},
        .color = Ground,
        .corner = 14});
    for (int i = 0; i < count; ++i) {
        // Fills row by row; the whole-number division gives the row. Index 5 lands in column 1,
        // row 2, with its middle at (240, -110).
        const float2 place(float(i % Columns), float(i / Columns));
        // The index is copied into the action, since the loop variable is gone by the time of a
        // press. Dances count from 1, hence the + 1 in both name and call.
        AddButton(panel, manager.DanceNames[i],
            {.name = "Dance_" + Digits(i + 1),
                .pos = {Edge + Width / 2 + place.x * (Width + Gap),
                    -Edge - High / 2 - place.y * (High + Gap)},
                .size = {Width, High},
                .font = 18,
                .color = {0.12f, 0.2f, 0.376f, 1},
                .corner = 8,
                .translate = true},
            [&manager, i] { manager.TombolDance(i + 1); });
    }
    return panel;
}

}  // namespace

void AddOnFootControls(Box& screen, CharacterManager& manager) {
    const auto whole = [&](Box& parent, const char* name) -> Box& {
        Box& box = parent.Add({.name = name});
        box.Fill();
        return box;
    };
    Box& walking = whole(screen, "CharacterControls");
    manager.joystick = AddStick(walking);
    AddRound(walking, {"Jump", "Driving/Jump", {1, 0}, {-86, 92}, 116, Lit},
        [&manager] { manager.TombolLompat(); });
    Button& dance = AddRound(walking, {"Dance", "Driving/Dance", {1, 0}, {-202, 70}},
        [&manager] { manager.TombolDancePanel(); });
    manager.characterControls = walking.Owner();
    // Lies inside the walking box, so it disappears along with the other controls on foot.
    manager.dancePanel = AddDances(walking, manager).Owner();
    manager.dancePanel->Add<EscapeCloses>().button = dance;

    // Beside the handbrake, and on foot over the jump.
    manager.exitButton = AddRound(
        screen, {"GetOut", "Corva/UI/ic_getout", {1, 0}, {-334, 240}, 68, Lit}, [&manager] {
            manager.TombolTurun();
        }).Owner();
    // Outside the walking box like the button before it, so each can be shown or hidden without
    // regard to that box.
    manager.enterButton = AddRound(
        screen, {"GetIn", "Corva/UI/ic_getin", {1, 0}, {-86, 218}, 92, Lit}, [&manager] {
            manager.TombolNaik();
        }).Owner();
}
