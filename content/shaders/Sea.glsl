// Open water, or a sea of clouds, that is never quite still. Broad lights and darks hide that one small picture covers
// it all.
uniform float _Sway = 0.0016;
uniform float _Pace = 0.8;
uniform float _Depth = 0.07;

vec4 Shade(vec4 color) {
    vec2 sway = vec2(sin(Position.y * 1.7 + time * _Pace), cos(Position.x * 1.1 + time * _Pace * 0.8)) * _Sway;
    float depth = sin(Position.x * 0.23 + sin(Position.y * 0.31) * 1.7) * sin(Position.y * 0.37 + sin(Position.x * 0.17) * 2.1);
    vec4 water = Texel(Uv + sway) * Tint;
    return vec4(water.rgb * (1.0 + depth * _Depth), water.a);
}
