// For the fragment block of a lit material. It stands before the card library's own light, and so can put
// other things in the place of what that would use.
#include "Surface.glsl"

// What rests keeps its shadow in a picture of its own. The library only draws those of what moves.
float KeptSun() {
    vec3 place = getWorldPosition() + getWorldGeometricNormalVector() * 0.12 + frameUniforms.worldOffset;
    vec3 at = (materialParams.shadowFromWorld * vec4(place, 1.0)).xyz;
    vec2 beyond = abs(at.xy - 0.5);
    return max(textureLod(materialParams_shadows, at, 0.0), step(0.5, max(beyond.x, beyond.y)));
}

#ifdef LEAN
#include "Lean.glsl"
#else
#define SunReaches KeptSun
#endif
#define lightColorIntensity lightColorIntensity * vec4(1.0, 1.0, 1.0, SunReaches())
