// The plain shape of everything: white where something is.
vec4 Shade(vec4 color) { return vec4(color.a); }
