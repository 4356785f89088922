// For the vertex block of a particle's material. Each particle comes with how it flew at one moment; the rest
// is worked out here, as in Particles.cpp.

// Sets this corner's place, and answers the colour of the particle and where its middle is.
vec4 Fly(inout MaterialVertexInputs vertex, out vec3 place) {
    place = vec3(0.0);
    vec4 flight = getCustom0();  // velocity, and when it was so
    vec4 life = getCustom1();    // born, seconds, size, turn
    float age = (materialParams.now - life.x) / life.y;
    if (age < 0.0 || age >= 1.0) {
        vertex.worldPosition = vec4(0.0, 0.0, 0.0, 1.0);  // all corners in one place: nothing to see
        return vec4(0.0);
    }

    float passed = materialParams.now - flight.w, drag = materialParams.drag;
    float left = exp(-drag * passed), way = (1.0 - left) / drag;
    place = getPosition().xyz + flight.xyz * way + materialParams.pull * ((passed - way) / drag);
    vec3 velocity = flight.xyz * left + materialParams.pull * way;

    // Its turn at birth is all the chance it needs.
    float chance = life.w * 7.0;
    place += materialParams.sway * age * sin(vec3(1.0, 0.7, 1.3) * (age * 5.0 + chance) + chance);

    vec4 colour = materialParams.colours[0];
    float size = materialParams.moments[0].y;
    for (int i = 1; i < 4; ++i) {
        float from = materialParams.moments[i - 1].x, to = materialParams.moments[i].x;
        float share = clamp((age - from) / max(to - from, 0.0001), 0.0, 1.0);
        colour = mix(colour, materialParams.colours[i], share);
        size = mix(size, materialParams.moments[i].y, share);
    }
    colour *= vertex.color * materialParams.baseColor;
    size *= life.z;

    // For the card the world begins at the camera.
    vec3 toEye = frameUniforms.worldOffset + frameUniforms.cameraPosition - place;
    float distance = length(toEye);
    // What is thinner than a pixel would break up into dots: it grows wider and fainter instead.
    float pixel = 2.0 * distance / (frameUniforms.clipFromViewMatrix[1][1] * frameUniforms.resolution.y);
    float width = max(size, 1.3 * pixel);
    colour.a *= size / width;
    // And what is close before the eye would be a smear on it.
    colour.a *= smoothstep(0.5, 7.0, distance);

    vec3 across, along;
    if (materialParams.facing == 1) {
        float speed = max(length(velocity), 0.001);
        along = velocity / speed;
        across = normalize(cross(along, toEye)) * width;
        along *= max(speed * materialParams.streak, width);
    } else {
        bool onGround = materialParams.facing == 2;
        vec3 right = onGround ? vec3(1.0, 0.0, 0.0) : frameUniforms.worldFromViewMatrix[0].xyz;
        vec3 up = onGround ? vec3(0.0, 0.0, 1.0) : frameUniforms.worldFromViewMatrix[1].xyz;
        float turn = life.w + materialParams.spin * sin(chance) * age * life.y;
        float c = cos(turn), s = sin(turn);
        across = (right * c + up * s) * width * materialParams.wide;
        along = (up * c - right * s) * width;
    }
    vec2 corner = vertex.uv0 - 0.5;
    vertex.worldPosition =
        vec4(place + across * corner.x + along * corner.y - frameUniforms.worldOffset, 1.0);
    return colour;
}
