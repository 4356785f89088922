// The normal of a surface on which something stands that many metres high. It is read off from the pixels
// beside it, so nobody has to know how the relief is laid on.
vec3 Raised(float height) {
    vec3 n = getWorldGeometricNormalVector(), place = getWorldPosition();
    vec3 right = dFdx(place), up = dFdy(place);
    vec3 a = cross(up, n), b = cross(n, right);
    float size = dot(right, a);
    vec3 slope = sign(size) * (dFdx(height) * a + dFdy(height) * b);
    return normalize(transpose(getWorldTangentFrame()) * (abs(size) * n - slope));
}
