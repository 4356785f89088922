#pragma once

// What lies on the graphics card. Only the sources of engine/drawing and engine/particles include
// this folder: the graphics library's names go no further.

#include "engine/base/Event.h"
#include "engine/base/Math.h"

#include <filament/Engine.h>
#include <math/mat4.h>
#include <math/vec3.h>
#include <math/vec4.h>

#include <memory>
#include <string_view>
#include <vector>

class Card {
public:
    static bool Open(bool idle);  // idle: takes all calls and draws nothing
    static void Close();          // all that lay on the card must have been let go before
    static bool Opened() { return engine; }
    static inline Event<> LetGo;  // of all that is held: it closes, or gets other materials
    static filament::Engine& Engine() { return *engine; }
    static filament::Scene& Scene() { return *scene; }  // all loaded scenes lie in this one

    // A compiled material, loaded when first asked for; none if it cannot be.
    static filament::Material* Shader(std::string_view name);
    // The same for what stands in a scene: its plain or lean twin, where the quality asks for one.
    static filament::Material* SceneShader(std::string_view name);

    // Counts up the work that new things give to the card, about in bytes.
    static inline size_t given = 0;

private:
    static inline filament::Engine* engine = nullptr;
    static inline filament::Scene* scene = nullptr;
};

// The game is left-handed and the card right-handed: z turns round on the way out.
inline filament::math::float3 ToCard(float3 place) {
    return {place.x, place.y, -place.z};
}
inline filament::math::float4 ToCard(float4 value) {
    return {value.x, value.y, value.z, value.w};
}
inline filament::math::mat4f ToCard(const mat4& pose) {
    const mat4& p = pose;
    return {filament::math::float4{p[0].x, p[0].y, -p[0].z, 0},
        filament::math::float4{p[1].x, p[1].y, -p[1].z, 0},
        filament::math::float4{-p[2].x, -p[2].y, p[2].z, 0},
        filament::math::float4{p[3].x, p[3].y, -p[3].z, 1}};
}

// Lets the card read some bytes later. Whoever holds them is kept until then.
template <class Descriptor, class... Format>
Descriptor Lend(
    std::shared_ptr<const void> holder, const void* bytes, size_t size, Format... format) {
    using Holder = std::shared_ptr<const void>;
    const auto letGo = [](void*, size_t, void* held) { delete static_cast<Holder*>(held); };
    return Descriptor(bytes, size, format..., letGo, new Holder(std::move(holder)));
}

template <class Descriptor, class T, class... Format>
Descriptor HandOver(std::vector<T> list, Format... format) {
    const auto kept = std::make_shared<const std::vector<T>>(std::move(list));
    return Lend<Descriptor>(kept, kept->data(), kept->size() * sizeof(T), format...);
}
