// For the vertex block of a plain material with the variables "soft", "sun" and "shadows".
#include "Plain.glsl"

void Send(inout MaterialVertexInputs vertex, Plain p) {
    vec3 place = vertex.worldPosition.xyz, n = normalize(vertex.worldNormal);
    Light(p, place, n, vertex.soft.rgb, vertex.sun.rgb);
    vertex.soft.a = Haze(place);
    vertex.shadows = vec4(InShadows(place, n), 0.0);
}
