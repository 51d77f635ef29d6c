// An outline in one colour round whatever the picture shows; the shape itself stays empty.
uniform float _OutlineSize = 5.0;
uniform vec4 _OutlineColor = vec4(1, 0, 0, 1);

vec4 Shade(vec4 color) {
    float reach = 0.0;
    for (int ring = 1; ring <= 2; ++ring)
        for (int i = 0; i < 12; ++i) {
            float turn = float(i) * 0.5235988;
            reach = max(reach, Texel(Uv + vec2(cos(turn), sin(turn)) * texelSize * _OutlineSize * float(ring) * 0.5).a);
        }
    return vec4(_OutlineColor.rgb, 1.0) * _OutlineColor.a * reach * (1.0 - color.a);
}
