#pragma once

#include "engine/objects/Object.h"

#include <memory>

// The passenger door of a bus. It comes out of the body first and then slides back along it, while
// a step folds out below. Closing, it goes the same way back, and the step follows last.
class CorvaDoor : public Component {
public:
    // How it is built. The scene places the step where it is when folded out.
    float slide = 0.85f, plugOut = 0.07f;  // metres
    float plugSec = 0.32f, slideSec = 1.15f;
    Ref<Object> step;
    float stepOut = 0.3f, stepSec = 0.6f;
    float3 stairsTop{-0.3f, 1.05f, 5.6f};  // inside, in the space of the bus
    float cabinFloor = 1.6f;

    static constexpr float OpenSec = 1.47f;
    static inline float SpeedMul = 1;  // as fast as the depot's clock

    void SetOpen(bool open);
    void Snap(bool open);  // at once
    bool IsOpen() const { return target > 0.5f; }
    bool FullyOpen() const { return opened == 1; }
    bool Moving() const { return moving; }
    // Nobody is shut out or in: it stays open for as long as somebody keeps what this answers.
    std::shared_ptr<void> Keep();
    double stairsTaken = 0;  // until then somebody comes out who leaves no room for another

    static CorvaDoor* Of(const Object* bus);
    static void Set(const Object* bus, bool open);
    // Open, or on its way: no bus drives off like this. One that nobody sees is shut at once.
    static bool Busy(const Object* bus);

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void TakeRest();
    void Show();
    void Move(bool on);

    float opened = 0, steppedOut = 0, target = 0;  // 1 is open
    float3 closed{0}, stepIn{0};                   // where both are then, on their bus
    bool rested = false, moving = false;
    bool shutsLater = false;
    std::weak_ptr<void> kept;
};
