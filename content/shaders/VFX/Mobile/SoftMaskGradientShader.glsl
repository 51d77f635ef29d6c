// Lays a gradient, and a picture if there is one, over a graphic. The gradient runs over its mask area, turned by _Rotation;
// _Step1 is where _ColorW turns into _ColorK.
uniform sampler2D _Tex;
uniform vec4 _TexPlace = vec4(0);
uniform sampler2D _Grad;
uniform vec4 _GradPlace = vec4(0);
uniform float _texOffsetX = 0.0;
uniform float _texOffsetY = 0.0;
uniform float _texScale = 1.0;
uniform float _FullSizeTexture = 0.0;
uniform float _TexSTRN = 0.0;
uniform float _gradOffsetY = 0.0;
uniform float _gradScale = 1.0;
uniform vec4 _ColorW = vec4(1);
uniform vec4 _ColorK = vec4(1, 1, 1, 0);
uniform int _Controls = 0;
uniform float _Rotation = 0.0;
uniform float _Step1 = 0.5;
uniform float _Intensity = 1.0;
uniform float _Multipy = 0.0;
uniform float _Add = 0.0;
uniform float _gradOnly = 0.0;
uniform float _GradOnlyAlpha = 0.0;
uniform float _UseVertexAlpha = 0.0;
uniform int MySrcMode = 5;
uniform int MyDstMode = 10;

vec4 Shade(vec4 color) {
    vec2 area = _GradPlace.x == 0.0 ? Place : Position * _GradPlace.xy + _GradPlace.zw;
    vec2 turned = area - 0.5;
    float along = turned.x * sin(_Rotation) + turned.y * cos(_Rotation) + 0.5;
    float row = clamp((along + _gradOffsetY * 0.1) * _gradScale + _Step1 - 0.5, 0.0, 1.0);
    vec4 sheen = mix(_ColorW, _ColorK, row) * vec4(texture(_Grad, vec2(row, 0.5)).rgb, 1.0);
    sheen.rgb *= _Intensity;

    vec2 at = _FullSizeTexture > 0.5 ? area : Position * _TexPlace.xy * max(_texScale, 0.001) + _TexPlace.zw;
    vec4 over = texture(_Tex, vec2(fract(at.x + _texOffsetX), fract(1.0 - at.y + _texOffsetY)));
    sheen.rgb = mix(sheen.rgb, sheen.rgb * over.rgb, _TexSTRN * over.a);

    float shape = _UseVertexAlpha > 0.5 ? Tint.a : 1.0;
    float alpha = _Controls == 0 ? color.a : _Controls == 1 ? color.a * sheen.a : sheen.a * step(0.004, color.a);
    if (_gradOnly > 0.5) return vec4(sheen.rgb, 1.0) * (_GradOnlyAlpha > 0.5 ? sheen.a : alpha) * shape;
    vec3 base = color.a > 0.0 ? color.rgb / color.a : vec3(0.0);
    vec3 mixed = mix(base, sheen.rgb, sheen.a);
    if (_Multipy > 0.5) mixed = mix(base, base * sheen.rgb, sheen.a);
    if (_Add > 0.5) mixed = base + sheen.rgb * sheen.a;
    return vec4(mixed, 1.0) * alpha * shape;
}
