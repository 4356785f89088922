// What the vertices carry for every model: colour and baked shade in COLOR; roughness, metal, glow and
// alpha in CUSTOM0.

// All pictures and colours reach the card as they were written, in sRGB.
vec3 ToLinear(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
