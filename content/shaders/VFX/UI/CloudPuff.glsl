// A cloud that dissolves from its rim as _Progress goes from 0 to 1; _TexOffset makes neighbours differ.
uniform float _TexOffset = 0.0;
uniform float _Progress = 0.0;

float Random(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.547); }
float Noise(vec2 at) {
    vec2 cell = floor(at);
    vec2 f = smoothstep(0.0, 1.0, fract(at));
    return mix(mix(Random(cell), Random(cell + vec2(1, 0)), f.x), mix(Random(cell + vec2(0, 1)), Random(cell + 1.0), f.x), f.y);
}

vec4 Shade(vec4 color) {
    float puffs = Noise(Place * 5.0 + _TexOffset * 37.0) * 0.65 + Noise(Place * 11.0 + _TexOffset * 91.0) * 0.35;
    float rim = length(Place * 2.0 - 1.0);
    float left = puffs + 1.0 - rim * 0.8 - _Progress * 2.0;
    return color * smoothstep(0.0, 0.25, left);
}
