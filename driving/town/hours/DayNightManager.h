#pragma once

#include "places/light/PassingHours.h"

// The clock of the driving scene. Nights pass three times as fast as days. Sun and sky follow the
// hour, materials glow by night, and the street lamps nearest to the player really shine.
class DayNightManager : public Component {
public:
    enum class LightMode { Animasi, None };  // with None hour and sun hold

    // The menu may have chosen another hour, and that it holds.
    explicit DayNightManager(float usualHour = 12);

    Ref<CarWashLighting> lighting;
    LightMode tipePergerakan = LightMode::Animasi;
    float timeSlider;             // the hour
    bool waktuStatis;             // it holds as well
    float durasiSiklusMenit = 5;  // minutes for a day, if none of it were night

    Colour skyboxOrangeTint{0.85f, 0.45f, 0.25f, 1};  // of the sun at dawn and dusk
    std::vector<Ref<Material>> nightMaterials;
    Colour nightEmissionColor{1, 1, 1, 1};

    Ref<Object> Player;         // whose surroundings are lit
    std::vector<float3> lamps;  // of the streets
    float lampLumens = 26'000;
    float realLightDistance = 60;  // metres
    int maxRealLights = 5;
    float updateInterval = 0.2f;

    // From dusk till dawn, when lamps are lit.
    static bool IsNight(float hour) { return hour < Dawn || hour > Dusk; }
    bool IsNight() const { return IsNight(timeSlider); }
    static float Night(float hour);  // 0 by day, 1 by night; an hour lies between
    static float Glow(float hour);   // 1 in the middle of dawn and dusk

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    static constexpr float Dawn = 5.5f, Dusk = 17.5f;

    void Pass(float dt);
    void TurnSun(Light& sun) const;
    void ApplyNightMaterials() const;
    void OptimizeLights();

    std::vector<Ref<Light>> realLights;
    float timer = 0;
};
