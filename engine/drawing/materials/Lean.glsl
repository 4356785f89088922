// Without a graphics card both sides of each "if" are worked through, so what a scene never shows costs as
// much as the rest. This takes out of the library's light what we do not use, and reckons what it would look
// up in pictures.

#if defined(HAS_SHADOWING) && defined(HAS_DIRECTIONAL_LIGHTING)
float SunReaches() {
    uint part = getShadowCascade();  // by how far away it is
    vec3 at = getCascadeLightSpacePosition(part);
    // Where nothing moves no picture is drawn, and an old one may lie there.
    bool drawn = (frameUniforms.cascades & (256u << part)) != 0u;
    float lit = texture(light_shadowMap, vec4(at.xy, part, clamp(at.z, 0.0, 1.0)));
    return KeptSun() * (drawn ? lit : 1.0);
}
#undef HAS_SHADOWING
#else
#define SunReaches KeptSun
#endif

#undef BLEND_MODE_OPAQUE  // or it looks for soft shade
#undef FILAMENT_QUALITY
#define FILAMENT_QUALITY FILAMENT_QUALITY_NORMAL

// What things mirror: a blur of sky and ground, with a horizon between them for the smooth ones.
struct Around { int none; };
const Around around = Around(0);
vec4 LookUp(Around sky, vec3 way, float blur) {
    float smooth_ = 1.0 - min(blur / frameUniforms.iblRoughnessOneLevel, 1.0);
    float up = mix(way.y, clamp(way.y * 8.0, -1.0, 1.0), smooth_);
    return vec4(max(frameUniforms.iblSH[0] + frameUniforms.iblSH[1] * up + frameUniforms.iblSH[2] * way.z +
            frameUniforms.iblSH[3] * way.x, 0.0), 1.0);
}

// How much of it, by how flat one looks and how rough the thing is.
struct Share { int none; };
const Share share = Share(0);
vec4 LookUp(Share s, vec2 at, float none) {
    vec4 r = at.y * vec4(-1.0, -0.0275, -0.572, 0.022) + vec4(1.0, 0.0425, 1.04, -0.04);
    vec2 both = vec2(-1.04, 1.04) * (min(r.x * r.x, exp2(-9.28 * at.x)) * r.x + r.y) + r.zw;
    return vec4(both.y, both.x + both.y, 0.0, 0.0);
}

vec4 LookUp(sampler2D map, vec2 at, float lod) { return textureLod(map, at, lod); }
vec4 LookUp(samplerCube map, vec3 way, float lod) { return textureLod(map, way, lod); }
#define textureLod(map, at, lod) LookUp(map, at, lod)
#define light_iblDFG share
#ifndef GLOSSY
#define light_iblSpecular around
#endif

vec4 Haze(vec4 colour, vec3 away) {
    float up = max(0.001, away.y);
    float thick = frameUniforms.fogDensity * (1.0 - exp(-frameUniforms.fogHeightFalloff * up)) / up *
        max(length(away) - frameUniforms.fogStart, 0.0);
    float haze = clamp(1.0 - exp2(-thick), 0.0, frameUniforms.fogMaxOpacity);
    return vec4(mix(colour.rgb, frameUniforms.fogColor * colour.a, haze), colour.a);
}
#define fog Haze
