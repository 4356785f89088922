// What lies on a car that is washed: dust and mud, foam, water and polish. A picture that fills the box
// around the car says how much of each; another one, how they are shaped close up.

#include "WashableBody.glsl"

struct Coat {
    vec4 state;             // dirt, foam, water, polish
    float dust, mud, foam;  // how much each hides of the paint
    float relief;           // how high mud or foam stands, up to 1
    float drops;            // how high the water does
    float lit;              // foam is light above and shaded below each of its puffs
};

// The picture of shapes is laid on from the side that a place looks to. Up in it is up on the car.
vec2 OnSurface(vec3 place, vec3 outwards) {
    vec3 to = abs(outwards);
    return to.y > max(to.x, to.z) * 0.9 ? place.zx : to.x > to.z ? place.zy : place.xy;
}

// Foam runs on from the flanks over the roof, for in a thick layer a seam would be a cut. Nose and tail have
// their own. It slides, but slower than water.
float FoamAt(vec3 place, float ahead, vec2 aside) {
    aside.y += 0.25 * materialParams.flow;
    vec2 around = vec2(place.z + 0.5 * place.x, place.y - abs(place.x));
    return mix(texture(materialParams_dirtTex, around + aside).g, texture(materialParams_dirtTex, place.xy + aside).g, ahead);
}

Coat CoatAt(vec3 place, vec3 outwards) {
    Coat c;
    c.state = texture(materialParams_stateTex, (place - materialParams.boundsMin.xyz) / materialParams.boundsSize.xyz);
    float dirt = c.state.r, steep = 1.0 - abs(outwards.y);
    vec2 at = OnSurface(place, outwards);
    vec4 shapes = texture(materialParams_dirtTex, at);  // mud, foam, drops, runs
    // On steep sides water is on its way down.
    shapes.a = texture(materialParams_dirtTex, at + vec2(0.0, materialParams.flow * step(0.4, steep))).a;
    float ahead = smoothstep(0.5, 0.8, abs(outwards.z));
    shapes.g = FoamAt(place, ahead, vec2(0.0));

    c.dust = dirt * (0.8 + 0.3 * (shapes.a - 0.5) * steep);
    float thick = dirt * MudAt(place) + 0.8 * StubbornShare(dirt);
    c.mud = smoothstep(0.0, 0.14, thick - 1.0 + shapes.r);

    // Where there is little of it, it lies in flakes, and hangs down from them.
    float hangs = ((shapes.a - 0.5) * 0.5 * steep + shapes.g - 0.5) * (1.3 - c.state.g) + 0.24;
    c.foam = smoothstep(0.12, 0.4, c.state.g * 1.7 + hangs * smoothstep(0.0, 0.3, c.state.g) - 0.55);
    float runs = smoothstep(0.82, 0.97, shapes.a) * steep;
    c.drops = max(shapes.b, runs * 0.7) * smoothstep(0.05, 0.6, c.state.b) * (1.0 - c.foam) * (1.0 - c.mud);
    c.lit = shapes.g - FoamAt(place, ahead, vec2(0.01, 0.03));
    c.relief = mix(shapes.r, 0.25 + 0.75 * shapes.g, c.foam);
    return c;
}

// What one sees of the paint through all that.
vec3 Covered(vec3 paint, Coat c) {
    float tone = mix(1.5, 0.75, c.state.b);
    vec3 dust = ToLinear(DustColour()) * tone, dirt = mix(dust, ToLinear(materialParams.dirtColor.rgb) * tone, StubbornShare(c.state.r));
    paint = mix(paint, dust * 1.35, c.dust * mix(0.8, 0.35, c.state.b)) * mix(1.0, 0.88, c.state.b);
    // A drop is a lens: dark at its rim, and it gathers the light within. On white one hardly sees it.
    paint *= 1.0 - (0.25 - 0.2 * paint) * smoothstep(0.0, 0.3, c.drops);
    paint += (0.05 + 0.45 * paint) * smoothstep(0.4, 0.9, c.drops);
    paint = mix(paint, dirt * mix(0.55, 1.15, c.relief), c.mud);
    vec3 foam = mix(vec3(0.57, 0.6, 0.625), vec3(0.65, 0.66, 0.66), c.relief) + 0.27 * c.lit;
    return mix(paint, foam, c.foam);
}

// What falls on foam from above lights its sides as well.
vec3 Wrapped(vec3 normal, float foam) {
    vec3 up = transpose(getWorldTangentFrame()) * vec3(0.0, 1.0, 0.0);
    return normalize(normal + 0.55 * foam * up);
}

// Light goes deep into foam, so that it is white in the shade as well.
vec3 LightWithin(Coat c) {
    return vec3(0.24 * c.foam * (0.7 + 0.3 * c.relief)) * frameUniforms.iblSH[0] * frameUniforms.iblLuminance;
}
