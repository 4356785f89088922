#pragma once

#include "engine/drawing/MeshRenderer.h"

// A lamp that runs through the pictures of a folder, "Strobo/StroboAtas/1" and on, whatever the
// vehicle does that carries it. All of a kind are in step.
class FlipLamp : public Component {
public:
    float Timer;                               // pictures a second
    std::vector<Ref<Texture>> loadedTextures;  // in their order

    void OnEnable() override;
    void OnFrame(float) override;
    void OnDisable() override;

protected:
    enum class Hue { Own, Any, Police };
    FlipLamp(std::string folder, float perSecond, Hue hue = Hue::Own)
        : Timer(perSecond), folder(std::move(folder)), hue(hue) {}

private:
    Ref<Material> Shown() const;  // police lamps share one, and flash all at once
    Colour HueNow() const;

    std::string folder;
    Hue hue;
};

// Marks a vehicle, or a part of one, that carries strobes.
struct VehicleStrobo : Component {};

// On the roof, at the tail and in front; the colours of the first two change by chance.
struct StroboAtas : FlipLamp {
    StroboAtas() : FlipLamp("Strobo/StroboAtas", 20, Hue::Any) {}
};
struct StroboBelakang : FlipLamp {
    StroboBelakang() : FlipLamp("Strobo/StroboBelakang", 20, Hue::Any) {}
};
struct StroboDepan : FlipLamp {
    StroboDepan() : FlipLamp("Strobo/StroboDepan", 10) {}
};
struct StroboPolisi : FlipLamp {
    StroboPolisi() : FlipLamp("Strobo/StroboAtas", 20, Hue::Police) {}
};
struct StroboRotator : FlipLamp {  // a beacon that goes round
    StroboRotator() : FlipLamp("Strobo/StroboBelakang", 20) {}
};
// Arrows that run to one side; the left one is turned over where it hangs.
struct RetingKanan : FlipLamp {
    RetingKanan() : FlipLamp("Kanan", 10) {}
};
struct RetingKiri : FlipLamp {
    RetingKiri() : FlipLamp("Kanan", 10) {}
};
