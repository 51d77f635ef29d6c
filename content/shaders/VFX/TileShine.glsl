// Warm light on the chosen world of the travel map.
uniform float _Intensity = 0.0;

vec4 Shade(vec4 color) { return vec4(color.rgb + vec3(1.0, 0.9, 0.55) * color.a * _Intensity * 0.045, color.a); }
