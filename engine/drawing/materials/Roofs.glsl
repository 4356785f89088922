// For the vertex block of a material with the parameters "wet" and "roofs". Under a roof it stays dry: 0.
float UnderTheSky(vec2 seen) {
    vec2 place = seen + frameUniforms.worldOffset.xz;
    float open = 1.0;
    if (materialParams.wet > 0.0) {
        for (int i = 0; i < 24; ++i) {
            vec4 roof = materialParams.roofs[i];
            vec2 inside = min(place - roof.xy, roof.zw - place);
            open = min(open, 1.0 - step(0.0, min(inside.x, inside.y)));
        }
    }
    return open;
}
