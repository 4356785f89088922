#pragma once

#include "places/light/PassingHours.h"

// The clock of the driving scene. Nights pass three times as fast as days. Sun and sky follow the
// hour, and by night the street lamps nearest to the player really shine.
class DayNightManager : public Component {
public:
    enum class LightMode { Animasi, None };  // with None the hour holds

    // The menu may have chosen another hour, and that it holds.
    explicit DayNightManager(float usualHour = 12);

    Ref<CarWashLighting> lighting;
    LightMode tipePergerakan = LightMode::Animasi;
    float timeSlider;             // the hour
    bool waktuStatis;             // it holds as well
    float durasiSiklusMenit = 5;  // minutes for a day, if none of it were night

    Ref<Object> Player;         // whose surroundings are lit
    std::vector<float3> lamps;  // of the streets
    float lampLumens = 26'000;
    float realLightDistance = 60;  // metres
    int maxRealLights = 5;
    float updateInterval = 0.2f;

    // From dusk till dawn, when lamps are lit.
    static bool IsNight(float hour) { return hour < Dawn || hour > Dusk; }
    bool IsNight() const { return IsNight(timeSlider); }

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    static constexpr float Dawn = 5.5f, Dusk = 17.5f;

    void Pass(float dt);
    void OptimizeLights();

    std::vector<Ref<Light>> realLights;
    float timer = 0;
};
