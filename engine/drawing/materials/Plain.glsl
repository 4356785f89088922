// The light of the lowest tier. It follows the lit materials, but at the corners of the triangles, so that
// a pixel costs little more than the film's curve and one look into the picture of the sun's shadows.

struct Plain {
    vec3 colour;  // linear
    float roughness, metal, shade;
    vec3 glow;
};

vec3 SkyLight(vec3 n) {
    return max(frameUniforms.iblSH[0] + frameUniforms.iblSH[1] * n.y + frameUniforms.iblSH[2] * n.z +
            frameUniforms.iblSH[3] * n.x + frameUniforms.iblSH[4] * (n.y * n.x) +
            frameUniforms.iblSH[5] * (n.y * n.z) + frameUniforms.iblSH[6] * (3.0 * n.z * n.z - 1.0) +
            frameUniforms.iblSH[7] * (n.z * n.x) + frameUniforms.iblSH[8] * (n.x * n.x - n.y * n.y), 0.0);
}

float Haze(vec3 place) {
    vec3 away = place - frameUniforms.cameraPosition;
    float up = max(0.001, away.y);
    float density = frameUniforms.fogDensity * (1.0 - exp(-frameUniforms.fogHeightFalloff * up)) / up;
    return min(1.0 - exp2(-density * max(length(away) - frameUniforms.fogStart, 0.0)), frameUniforms.fogMaxOpacity);
}

// What comes from everywhere, and from the sun where nothing is in its way.
void Light(Plain p, vec3 place, vec3 n, out vec3 soft, out vec3 sun) {
    vec3 v = normalize(frameUniforms.cameraPosition - place);
    vec3 diffuse = p.colour * (1.0 - p.metal), f0 = mix(vec3(0.04), p.colour, p.metal);
    float nl = clamp(dot(n, frameUniforms.lightDirection), 0.0, 1.0);

    // The share that a rough surface mirrors.
    vec4 r = p.roughness * vec4(-1.0, -0.0275, -0.572, 0.022) + vec4(1.0, 0.0425, 1.04, -0.04);
    float a = min(r.x * r.x, exp2(-9.28 * max(dot(n, v), 0.0))) * r.x + r.y;
    vec3 mirrored = f0 * (-1.04 * a + r.z) + (1.04 * a + r.w);

    vec3 open = max(vec3(p.shade), ((((diffuse * 2.0404 - 0.3324) * p.shade) + (diffuse * -4.7951 + 0.6417)) *
            p.shade + (diffuse * 2.7552 + 0.6903)) * p.shade);
    soft = SkyLight(n) * (diffuse * (1.0 - mirrored) * open + mirrored * p.shade) * frameUniforms.iblLuminance +
            p.glow;

    // Seen from above; alpha holds how high the lamps hang. What stands upright gets less of their light.
    vec3 inWorld = place + frameUniforms.worldOffset;
    vec4 lamps = textureLod(materialParams_lampLight, (inWorld.xz - materialParams.lampArea.xy) *
            materialParams.lampArea.zw, 0.0);
    soft += diffuse * lamps.rgb * (frameUniforms.exposure * mix(0.5, 1.0, abs(n.y)) *
            clamp(lamps.a - inWorld.y - 1.5 * max(n.y, 0.0), 0.0, 1.0));  // no roof is lit from below

    float corner = clamp(nl * inversesqrt(1.001 - p.shade), 0.0, 1.0);
    sun = diffuse * 0.31831 * frameUniforms.lightColorIntensity.rgb *
            (frameUniforms.lightColorIntensity.w * nl * corner * corner);
}

// Where to look for what is in the sun's way.
vec3 InShadows(vec3 place, vec3 n) {
    return (materialParams.shadowFromWorld * vec4(place + n * 0.15 + frameUniforms.lightDirection * 0.08 + frameUniforms.worldOffset, 1.0)).xyz;
}
