// A dark sheet over the whole canvas with a hole where the player is to look. Measures are canvas units: the canvas's size,
// the hole's centre and size, and how far the darkness takes to close in.
uniform float _FocusObjWidth = 1280.0;
uniform float _FocusObjHeight = 720.0;
uniform float _PosX = 640.0;
uniform float _PosY = 360.0;
uniform float _SizeX = 200.0;
uniform float _SizeY = 200.0;
uniform float _Intensity = 0.7;
uniform float _Falloff = 30.0;
uniform int _IsSquere = 0;

vec4 Shade(vec4 color) {
    vec2 away = abs(Place * vec2(_FocusObjWidth, _FocusObjHeight) - vec2(_PosX, _PosY));
    float round = 14.0;
    float square = length(max(away - vec2(_SizeX, _SizeY) * 0.5 + round, 0.0)) - round;
    float outside = _IsSquere == 1 ? square : length(away) - _SizeX * 0.5;
    return color * smoothstep(0.0, max(_Falloff, 1.0), outside) * clamp(_Intensity, 0.0, 1.0);
}
