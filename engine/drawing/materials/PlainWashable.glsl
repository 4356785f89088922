// "washable_paint" and "washable_glass" for the lowest tier: the same coat with fewer steps.
#include "WashableBody.glsl"

vec3 PlainWashable() {
    vec4 state = texture(materialParams_stateTex, variable_place.xyz);  // dirt, foam, water, polish
    vec4 shapes = texture(materialParams_dirtTex, getUV0());            // mud, foam, drops, runs
    float dirt = state.r, wet = state.b;
    float stubborn = StubbornShare(dirt), thick = dirt * variable_shadows.w + 0.8 * stubborn;
    float mud = clamp((thick - 1.0 + shapes.r) * 7.0, 0.0, 1.0);
    float hangs = 0.4 * shapes.a + 0.9 * shapes.g - 0.48;
    float foam = clamp(state.g * 6.0 + hangs * min(state.g * 12.0, 4.0) - 2.4, 0.0, 1.0);

    vec3 colour = getColor().rgb, dust = DustColour(), lumps = mix(dust, materialParams.dirtColor.rgb, stubborn);
    dust *= dust * (1.6 - wet);
    lumps *= lumps * (1.6 - wet);
    colour = mix(colour, dust, dirt * (0.62 - 0.35 * wet)) * (1.0 - 0.3 * wet);
    colour = mix(colour, lumps * (0.4 + 0.5 * shapes.r), mud);
    // The puffs are light above and shaded below.
    float lit = shapes.g - texture(materialParams_dirtTex, getUV0() + vec2(0.01, 0.03)).g;
    colour = mix(colour, vec3(0.6, 0.63, 0.66) + vec3(0.08, 0.06, 0.04) * shapes.g + 0.3 * lit, foam);

    float clear = variable_sun.a * (1.0 + state.a) * (1.0 - max(max(mud, foam), 0.7 * dirt)) + 0.3 * wet * shapes.b * (1.0 - foam);
    float up = clamp(variable_place.w * 8.0 - 0.5, -1.0, 1.0);
    vec3 sky = (frameUniforms.iblSH[0] + frameUniforms.iblSH[1] * up) * frameUniforms.iblLuminance;
    return Seen(colour * Light() + clear * sky, variable_soft.a);
}
