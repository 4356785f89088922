// As an ink takes it: the curve that the other tiers lay over the whole picture.
vec3 Film(vec3 light) {
    const mat3 toFilm = mat3(0.59719, 0.07600, 0.02840, 0.35458, 0.90834, 0.13383, 0.04823, 0.01566, 0.83777);
    const mat3 toScreen = mat3(1.60475, -0.10208, -0.00327, -0.53108, 1.10813, -0.07276, -0.07367, -0.00605, 1.07602);
    vec3 c = toFilm * (light * (1.0 / 0.6));
    c = (c * (c + 0.0245786) - 0.000090537) / (c * (0.983729 * c + 0.4329510) + 0.238081);
    c = clamp(toScreen * c, 0.0, 1.0);
    vec3 root = sqrt(c), fourth = sqrt(root);
    c = clamp(0.662002687 * root + 0.684122060 * fourth - 0.323583601 * sqrt(fourth) - 0.0225411470 * c, 0.0, 1.0);
    float grey = dot(c, vec3(0.3, 0.5, 0.2));
    return c + 0.64 * grey * (1.0 - grey) * (grey - 0.4);  // a little more contrast
}
