// Darkens a camera's picture around a hole. Measures are pixels of a screen of the size _Screen. With _Fullscreen 0 the
// whole picture is also multiplied by _FullscreenCol.
uniform vec2 _Screen = vec2(1280.0, 720.0);
uniform float _PosX = 640.0;
uniform float _PosY = 360.0;
uniform float _SizeX = 200.0;
uniform float _SizeY = 200.0;
uniform float _Intensity = 0.7;
uniform float _Falloff = 30.0;
uniform float _Fullscreen = 1.0;
uniform float _FullscreenCol = 1.0;
uniform int _Square = 0;

vec4 Shade(vec4 color) {
    vec2 away = abs(Uv * _Screen - vec2(_PosX, _PosY));
    vec2 hole = vec2(_SizeX, _SizeY) * 0.5;
    float outside = _Square == 1 ? length(max(away - hole, 0.0)) : length(away) - hole.x;
    float light = 1.0 - smoothstep(0.0, max(_Falloff, 1.0), outside) * clamp(_Intensity, 0.0, 1.0);
    return vec4(color.rgb * light * mix(_FullscreenCol, 1.0, _Fullscreen), color.a);
}
