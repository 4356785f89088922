// What depends on the place on a car alone.

float Ramp(float from, float to, float at) { return clamp((at - from) / (to - from), 0.0, 1.0); }

// Mud clings low on a car, and wheels throw it in a fan on what is behind them.
float MudAt(vec3 place) {
    float height = (place.y - materialParams.boundsMin.y) / materialParams.boundsSize.y;
    float front = materialParams.axles.x - place.z, behind = front > 1.4 ? materialParams.axles.y - place.z : front;
    float fan = min(Ramp(-0.1, 0.3, behind), Ramp(1.3, 0.4, behind)) * Ramp(0.75, 0.2, place.y - 0.3 * behind);
    return 0.08 + 0.85 * Ramp(0.46, 0.16, height) + 0.6 * fan;
}

// A gleam that runs from the nose to the tail.
float Gleam(vec3 place) {
    float share = (place.z - materialParams.boundsMin.z) / materialParams.boundsSize.z;
    float away = (1.0 - share) * 1.1 + 0.2 * (place.y - 0.8) - materialParams.shineTime * 1.3 + 0.1;
    float near = max(1.0 - 150.0 * away * away, 0.0);
    return near * near * step(0.001, materialParams.shineTime);
}

// Spots that a hand has to remove hold more dirt than all around them.
float StubbornShare(float dirt) { return clamp(dirt * 5.0 - 3.8, 0.0, 1.0); }

// What birds leave is lighter than dust, but a car on which they sat is dusty, too.
vec3 DustColour() { return min(materialParams.dirtColor.rgb, vec3(0.62, 0.56, 0.45)); }
