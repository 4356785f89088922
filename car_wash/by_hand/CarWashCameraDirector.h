#pragma once

#include "car_wash/dirt/VehicleDirtController.h"
#include "engine/drawing/Camera.h"

// Films a wash: four places around car and worker in turns, and once round the car when it shines.
class CarWashCameraDirector : public Component {
public:
    Ref<Camera> cam;
    Ref<Object> rack;  // with the tools; nothing is filmed through it
    float shotSeconds = 6;
    float smooth = 2.2f;
    float fieldOfView = 46;     // across the shorter side of the window, in degrees
    std::vector<float3> posts;  // of the roof over the car

    void Focus(VehicleDirtController& newCar, Object& newWorker);
    // Both until the next Focus.
    void ShowcaseShot();
    void LookAfter() { stays = true; }  // the car drives away, the camera does not

    void OnLate(float dt) override;

private:
    struct Shot {
        float3 from, at;
    };
    struct Orbit {
        float heading, away, height;  // around the car: degrees and metres
    };
    void FitWindow() const;
    Shot Chosen() const;
    float FromRack(float3 place) const;
    float3 OutOfCar(float3 place) const;
    static Orbit Around(float3 centre, float3 place);
    float InsidePosts(float3 centre, const Orbit& at) const;

    Ref<VehicleDirtController> car;
    Ref<Object> worker;
    float timer = 0, showcaseT = 0;
    int shot = 0;
    bool showcase = false, stays = false, cuts = true;
    Orbit speed{};
};
