// For the fragment block of a plain material.
#include "Film.glsl"

float SunReaches(vec3 at) {
    vec2 beyond = abs(at.xy - 0.5);
    return max(textureLod(materialParams_shadows, at, 0.0), step(0.5, max(beyond.x, beyond.y)));
}

vec3 Seen(vec3 light, float haze) { return Film(mix(light, frameUniforms.fogColor, haze)); }

vec3 Light() { return variable_soft.rgb + variable_sun.rgb * SunReaches(variable_shadows.xyz); }

// `tone` is what only a pixel knows of its surface.
vec3 Seen(vec3 tone) { return Seen(Light() * tone, variable_soft.a); }
