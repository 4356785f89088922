// For the fragment block of a lit material. It stands before the card library's own light, and so can put
// other things in the place of what that would use.
#include "Surface.glsl"

// Into deep shade the sunny ground around throws some light.
float OpenShare(float baked) { return mix(0.3, 1.0, baked); }

// What rests keeps its shadow in a picture of its own. The library only draws those of what moves.
float KeptSun() {
    vec3 place = getWorldPosition() + getWorldGeometricNormalVector() * 0.12 +
        frameUniforms.lightDirection * 0.12 + frameUniforms.worldOffset;
    vec3 at = (materialParams.shadowFromWorld * vec4(place, 1.0)).xyz;
    vec2 beyond = abs(at.xy - 0.5);
    // Two looks, half a step apart, or the edges would show the steps of the picture.
    vec3 aside = vec3(0.6, 0.6, 0.0) / vec3(4096.0, 2048.0, 1.0);
    float lit = 0.5 * (textureLod(materialParams_shadows, at + aside, 0.0) +
            textureLod(materialParams_shadows, at - aside, 0.0));
    return max(lit, step(0.5, max(beyond.x, beyond.y)));
}

#ifdef LEAN
#include "Lean.glsl"
#else
#define SunReaches KeptSun
#endif
#define lightColorIntensity lightColorIntensity * vec4(1.0, 1.0, 1.0, SunReaches())
