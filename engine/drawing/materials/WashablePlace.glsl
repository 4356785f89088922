// For the vertex block of a material that a car wears: places and directions of the part that wears it.
vec3 PlaceOnCar() { return getPosition().xyz * vec3(1.0, 1.0, -1.0); }
vec3 OutOfCar(vec3 worldNormal) {
    return transpose(mat3(getWorldFromModelMatrix())) * worldNormal * vec3(1.0, 1.0, -1.0);
}

// Thick foam stands out from the car, and hides its lamps.
void Swell(inout MaterialVertexInputs vertex, vec3 place) {
    vec3 at = (place - materialParams.boundsMin.xyz) / materialParams.boundsSize.xyz;
    float foam = textureLod(materialParams_stateTex, at, 0.0).g;
    vertex.worldPosition.xyz += vertex.worldNormal * (0.035 * smoothstep(0.3, 0.9, foam));
}
