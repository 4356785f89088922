// How a component, a sequence, a screen and a scene are made, told by the gate of a bus depot.

#include "engine/canvas/Kit.h"
#include "engine/objects/TestScene.h"
#include "engine/scenes/Scenes.h"

namespace {

// ---- A component: what an object does ----
// What a scene may tune is public. The calls that the engine makes are listed in Component.h.

class Gate : public Component {
public:
    float openMetres = 4;
    float metresPerSecond = 2;
    float openSeconds = 3;

    void LetBusIn() { Start(OpenAndClose()); }
    float Opened() const { return Owner().LocalPosition().x; }

    void OnFrame(float dt) override;

private:
    Routine OpenAndClose();

    float target = 0;
};

void Gate::OnFrame(float dt) {
    Owner().SetLocalPosition({MoveTowards(Opened(), target, metresPerSecond * dt), 0, 0});
}

// ---- A sequence: what happens one after the other ----
// It ends with its object. Waits.h lists what it can wait for.

Routine Gate::OpenAndClose() {
    target = openMetres;
    co_await Until([this] { return Opened() == openMetres; });
    co_await Seconds(openSeconds);
    target = 0;
}

// ---- A screen: read from top to bottom, as the player sees it ----
// Places count from the upper left corner with y up; a button's place is its centre.

void BuildGateScreen(Ref<Gate> gate) {
    Canvas& canvas = Canvas::Make("Gate screen");
    Box& panel = canvas.Get<Box>()->Add(
        {.pos = {24, -24}, .size = {320, 120}, .color = Hex(0x1B2430)});
    AddText(panel, "Depot gate", {.pos = {16, -12}, .size = {288, 32}, .font = 24});

    // The gate is held by Ref, not by pointer: it may be gone before the player taps.
    AddButton(panel, "OPEN", {.pos = {160, -80}, .size = {288, 48}}, [gate] {
        if (gate) gate->LetBusIn();
    });
}

// ---- A scene: its builder places things, then all of them wake together ----

void BuildDepot(Scene& scene) {
    Gate& gate = scene.Add("Gate").Add<Gate>();
    gate.openSeconds = 5;
    BuildGateScreen(gate);
}

// ---- A test: whole frames without a window ----

TEST_F(TestScene, TheGateLetsABusInAndClosesAgain) {
    Scenes::SetTable({{"Depot", "Depot", BuildDepot}});
    Scenes::LoadNow("Depot");
    const Ref<Gate> gate = FindOne<Gate>();

    FindObject("Btn_OPEN")->Get<Button>()->Press();
    World::Step(1);
    EXPECT_EQ(gate->Opened(), 2) << "half-way after a second";

    World::Step(1);
    World::Step(4);
    EXPECT_EQ(gate->Opened(), 4) << "stays open for the bus";

    World::Step(1);
    World::Step(2);
    EXPECT_EQ(gate->Opened(), 0);
}

}  // namespace
