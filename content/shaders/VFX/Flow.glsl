// Clouds or water that drift over a surface: two copies of the same pattern fade into each other, half a phase apart.
#tag FlowTag 1
uniform vec4 _FlowColor = vec4(1);
uniform vec4 _FlowMapOffset = vec4(0);
uniform float _PhaseLength = 0.25;
uniform float _RevealSize = 1.0;
uniform float _Scale = 1.5;

float Random(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.547); }
float Noise(vec2 at) {
    vec2 cell = floor(at);
    vec2 f = smoothstep(0.0, 1.0, fract(at));
    return mix(mix(Random(cell), Random(cell + vec2(1, 0)), f.x), mix(Random(cell + vec2(0, 1)), Random(cell + 1.0), f.x), f.y);
}
float Pattern(vec2 at) { return Noise(at) * 0.6 + Noise(at * 2.3) * 0.3 + Noise(at * 5.1) * 0.1; }

vec4 Shade(vec4 color) {
    vec2 at = Position * _Scale;
    vec2 drift = vec2(1.0, 0.35);
    float first = Pattern(at + drift * _FlowMapOffset.x);
    float second = Pattern(at + 17.0 + drift * _FlowMapOffset.y);
    float turn = clamp(abs(_PhaseLength - abs(_FlowMapOffset.z)) / max(_PhaseLength, 0.001), 0.0, 1.0);
    float flow = mix(first, second, turn);
    float shown = smoothstep(0.0, 0.3, _RevealSize + flow * 0.5 - length(Place * 2.0 - 1.0) * 0.5);
    return color * vec4(_FlowColor.rgb * _FlowColor.a, _FlowColor.a) * smoothstep(0.25, 0.75, flow) * shown;
}
