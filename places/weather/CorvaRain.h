#pragma once

#include "engine/particles/Particles.h"
#include "places/weather/Lightning.h"
#include "places/weather/Puddles.h"
#include "places/weather/RainSchedule.h"
#include "places/weather/Roofs.h"
#include "places/weather/WetVehicles.h"
#include "places/weather/WheelSpray.h"

class Camera;
class SoundSource;

// The rainy season over a scene. Everything follows from one number, `Intensity`, in real time: it
// rains on while the game is paused.
class CorvaRain : public Component {
public:
    // What the scene sets.
    Ref<Object> vehicles;    // parent of all that get wet and throw spray
    Ref<Object> ownVehicle;  // and one that has no parent
    float always = 0;        // so hard it rains without end
    // Where the ground isn't level, and roofs don't tell by their names what they are.
    std::function<float(float3 place)> heightOf;
    std::function<std::vector<Roofs::Roof>(float3 eye)> roofsNear;
    std::function<std::optional<Date>()> today = [] { return std::nullopt; };
    std::function<bool()> covered = [] { return false; };  // another scene is shown over this one

    static inline float Intensity = 0;  // 0 dry, 1 pouring
    static inline bool ForceRain = false;
    static inline Ref<CorvaRain> I;

    // Another place, far away, in which the player is for a while. It lies in the same weather, and
    // what stands below it gets wet in place of the scene's own vehicles.
    static inline Ref<Object> Elsewhere;

    static void SetForce(bool on);
    static Camera* ViewCam();  // whom the weather follows; may be none

    void OnCreate() override;
    void OnStart() override;
    void OnLate(float) override;
    void OnDisable() override;

private:
    Particles& AddDrops(const char* name, Ref<Material> material, size_t most);
    SoundSource& AddSound(const char* name);
    std::vector<Object*> Soaked() const;
    void FindGround(const Camera* eye);
    void Fall(float seconds);
    void StopFalling();
    void PlaceDrops(const Camera& eye);
    void Sound(const Camera& eye, float seconds);
    void Soak();

    RainSchedule schedule;
    Lightning lightning;
    Roofs roofs;
    Puddles puddles;
    WheelSpray spray;
    WetVehicles wetVehicles;
    bool wasCovered = false;
    float nextScan = 0;
    float3 scannedFrom{0};
    float ground = 0;  // below the viewer
    float3 focus{0};   // what he looks at there
    Ref<Particles> far, near, splashes;
    Ref<SoundSource> loop, nearLoop, heavyLoop, thunder;
};
