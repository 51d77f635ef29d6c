// Rays and sparkles that burst from the middle; _Radius is how far they have come.
uniform float _Intensity = 1.0;
uniform float _Radius = 1.0;

vec4 Shade(vec4 color) {
    vec2 at = Place * 2.0 - 1.0;
    float away = length(at) / max(_Radius * 0.5, 0.01);
    float turn = atan(at.y, at.x);
    float rays = 0.6 + 0.4 * sin(turn * 9.0 + time) * sin(turn * 5.0 - time * 1.3);
    float glow = pow(max(1.0 - away, 0.0), 1.5) * rays * smoothstep(1.0, 0.7, length(at));
    return vec4(color.rgb * glow * _Intensity, 0.0);
}
