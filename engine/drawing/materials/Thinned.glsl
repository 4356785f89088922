// Leaves out pixels, so that a share of them is left. The last ones go together, or they would look like dirt.
void Thin(float left) {
    if (left < 0.25 + 0.75 * fract(52.9829 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))))) discard;
}
