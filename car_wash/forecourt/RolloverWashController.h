#pragma once

#include "engine/base/Colour.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/particles/Particles.h"
#include "engine/sound/SoundSource.h"

#include <array>

// The machine of one bay: a gantry that rolls back and forth over a car. It knows nothing of cars;
// somebody tells it where to go, what to do there and how close its brushes may come.
class RolloverWashController : public Component {
public:
    enum class Tool { None, PreRinse, Foam, Brush, Rinse, Dry };

    Ref<Object> carriage;  // its local z is its place on the rail
    float railMinZ = -5.2f, railMaxZ = 5.2f, homeZ = -5;
    float maxSpeed = 0.9f, accel = 0.9f;

    Ref<Object> leftSlide, rightSlide, topSlide;  // of the brushes
    Ref<Object> leftSpin, rightSpin, topSpin;
    float sideBrushRadius = 0.42f, topBrushRadius = 0.42f;
    float brushPress = 0.06f;                   // how far they press into the body
    float sideParkX = 1.45f, topParkY = 2.35f;  // fully open
    float brushRpm = 140;

    // Each belongs to the tool of the same place in the list of tools.
    std::array<std::vector<Ref<Particles>>, 6> effects;
    std::vector<Ref<Particles>> floorSplash;  // whenever there is water
    Ref<SoundSource> motorAudio, waterAudio, brushAudio, blowerAudio;
    std::vector<Ref<MeshRenderer>> ledRenderers;
    Ref<MeshRenderer> stopSign, goSign;

    void MoveTo(float z, float speed);
    bool Arrived() const;
    float CarriageZ() const { return carriage->LocalPosition().z; }
    float Velocity() const { return velocity; }

    void SetTool(Tool tool);
    Tool ActiveTool() const { return activeTool; }
    bool Sprays() const;                          // so that the floor gets wet
    void SetBrushTargets(float side, float top);  // from the middle, and from the ground
    void ParkBrushes() { SetBrushTargets(sideParkX, topParkY); }
    bool BrushesParked() const;
    void SetSignal(bool go);
    void SetLed(Colour colour, bool pulse);

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    void RollOn(float dt);
    void MoveBrushes(float dt);
    void HumOn(float dt);
    void ShineLeds();
    void PlaceBrushes();
    void SpreadBrushes(float speed);

    Tool activeTool = Tool::None;
    float target = 0, topSpeed = 0, velocity = 0;
    float sideTarget = 0, topTarget = 0, side = 0, top = 0;
    float spin = 0;  // degrees a second
    Colour led{0.2f, 0.55f, 1, 1};
    bool pulses = false;

    // What each effect emits while it is on.
    std::vector<std::pair<Ref<Particles>, float>> rates;
};
