// For the vertex block of "washable_paint" and "washable_glass" on the lowest tier.
#include "PlainVertex.glsl"
#include "WashablePlace.glsl"
#include "WashableBody.glsl"

void SendWashable(inout MaterialVertexInputs vertex, float varnished) {
    float shade = vertex.color.a;
    vertex.color.rgb = ToLinear(vertex.color.rgb * materialParams.baseColor.rgb);
    // The light for something white; colours come with the pixels.
    Send(vertex, Plain(vec3(mix(0.75, 1.0, shade)), 0.6, 0.0, shade, vec3(0.0)));

    vec3 place = PlaceOnCar();
    Swell(vertex, place);
    vertex.shadows.w = MudAt(place);
    vertex.place.xyz = (place - materialParams.boundsMin.xyz) / materialParams.boundsSize.xyz;
    // Slanted, the picture of shapes lies well on all sides.
    vertex.uv0 = vec2(place.z + 0.5 * place.x, place.y + 0.15 * place.x - 0.55 * abs(place.x));

    // How much the varnish mirrors, and how far above the horizon that lies.
    vec3 n = normalize(vertex.worldNormal), v = normalize(frameUniforms.cameraPosition - vertex.worldPosition.xyz);
    float facing = max(dot(n, v), 0.0), edge = (1.0 - facing) * (1.0 - facing);
    vertex.sun.a = varnished * (0.02 + edge * edge + 0.7 * Gleam(place));
    vertex.place.w = 2.0 * facing * n.y - v.y;
}
