// A softened shape as a glow: _Offset moves its border outwards, _Buriness is how soft it ends.
uniform float _Offset = 0.0;
uniform float _Buriness = 0.5;
uniform vec4 _Color = vec4(1);

vec4 Shade(vec4 color) {
    float border = clamp(0.5 - _Offset, 0.01, 0.99);
    float soft = max(_Buriness * 0.5, 0.01);
    float glow = smoothstep(border - soft, border + soft, Texel(Uv).a);
    return vec4(_Color.rgb, 1.0) * _Color.a * Tint.a * glow;
}
