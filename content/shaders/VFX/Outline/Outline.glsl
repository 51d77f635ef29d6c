// Passes 1 and 2 soften a picture sideways and upwards, by steps of _Parameter x and y pixels. Pass 3 adds a glow to the
// scene where the softened shape reaches beyond the sharp one.
uniform vec4 _Parameter = vec4(1, 1, 0, 0);
uniform sampler2D _SceneTex;
uniform sampler2D _Mask;
uniform vec4 _Col = vec4(1);
uniform float _Intensity = 1.5;

vec4 Soft(vec2 stride) {
    vec4 sum = Texel(Uv) * 0.227;
    sum += (Texel(Uv + stride * 1.385) + Texel(Uv - stride * 1.385)) * 0.3162;
    sum += (Texel(Uv + stride * 3.231) + Texel(Uv - stride * 3.231)) * 0.0703;
    return sum;
}

vec4 Shade(vec4 color) {
    if (pass == 1) return Soft(vec2(_Parameter.x * texelSize.x, 0.0));
    if (pass == 2) return Soft(vec2(0.0, _Parameter.y * texelSize.y));
    vec4 scene = texture(_SceneTex, Uv);
    float around = clamp(color.a * 2.0, 0.0, 1.0) * (1.0 - texture(_Mask, Uv).a);
    float glow = clamp(around * _Intensity, 0.0, 1.0) * _Col.a;
    return vec4(mix(scene.rgb, _Col.rgb, glow), scene.a);
}
