/*
 * Shows numbered pictures on a lamp by the clock. OnEnable loads them, OnFrame picks one and
 * perhaps a colour, and OnDisable goes back to the first.
 */
#include "vehicles/lamps/Strobes.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

Ref<Material> FlipLamp::Shown() const {
    auto* renderer = Get<MeshRenderer>();
    if (!renderer || renderer->Materials().empty()) return nullptr;
    return hue == Hue::Police ? renderer->Materials()[0] : renderer->OwnMaterial();
}

void FlipLamp::OnEnable() {
    loadedTextures.clear();
    // Numbers must run on from 1: with 1, 2 and 4 there, only 1 and 2 are loaded.
    for (int i = 1;; ++i) {
        const std::string name = folder + "/" + std::to_string(i);
        const Ref<Texture> known = Texture::Named(name);
        const Ref<Texture> picture = known ? known : Texture::Packaged(name);
        if (!picture) break;
        loadedTextures.push_back(picture);
    }
    if (loadedTextures.empty())
        Log::Warning("⚠️ Tidak ada texture ditemukan di Resources/" + folder);
}

void FlipLamp::OnFrame(float) {
    const Ref<Material> material = Shown();
    if (!material || loadedTextures.empty()) return;
    // The place comes from the common clock, not from a counter, which keeps lamps in step: at
    // 0.43 s and 20 a second it is 8, the first of eight pictures again.
    material->Set(
        "_BaseMap", loadedTextures[size_t(Clock::Time() * Timer) % loadedTextures.size()]);
    if (hue != Hue::Own) material->Set("_BaseColor", HueNow());
}

Colour FlipLamp::HueNow() const {
    constexpr double Seconds = 0.2;
    const auto turn = uint32_t(Clock::Time() / Seconds);
    if (hue == Hue::Police) return turn % 2 ? Colour{0, 0, 1, 1} : Colour{1, 0, 0, 1};
    // The seed holds for 0.2 s, so the colour does not change with every frame; the Id sets lamps
    // apart.
    SeededRandom any(turn + uint32_t(Id()) * 7919);
    const float red = any.Float(0, 1), green = any.Float(0, 1);
    return {red, green, any.Float(0, 1), 1};
}

void FlipLamp::OnDisable() {
    // Police lamps leave their shared material alone, as others may still be flashing with it.
    const Ref<Material> material = hue == Hue::Police ? nullptr : Shown();
    if (material && !loadedTextures.empty()) material->Set("_BaseMap", loadedTextures.front());
}
