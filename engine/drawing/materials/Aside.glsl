// How much is left of the leaves that hang between the eye and what it follows: "_ClearWay" is the way there,
// and how wide it is kept open around the eye. At its end it is narrower.

float Left(vec3 place) {
    vec3 away = place - frameUniforms.cameraPosition, way = materialParams.clearWay.xyz;
    float along = clamp(dot(away, way) / max(dot(way, way), 0.01), 0.0, 0.85);
    float wide = materialParams.clearWay.w * (1.0 - 0.5 * along);
    return clamp((length(away - along * way) - wide) / (0.25 * wide + 0.001), 0.0, 1.0);
}
