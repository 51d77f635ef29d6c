// Light whose strength changes: trails, shines, the glow round offers.
uniform float _Intensity = 1.0;

vec4 Shade(vec4 color) { return vec4(color.rgb * _Intensity, 0.0); }
