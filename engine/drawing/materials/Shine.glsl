// 0 where one looks straight at a surface, 1 where one looks along it.
float Shallow(vec3 n, vec3 v) {
    float edge = 1.0 - clamp(dot(n, v), 0.0, 1.0), square = edge * edge;
    return square * square * edge;
}

// How much of what they should mirror paint and glass really do. Along its flank a bus would show nothing but the
// bright horizon: a black one would be beige from its nose, and white in its own mirrors.
float Shine(float shallow) { return 1.0 - 0.75 * shallow; }
