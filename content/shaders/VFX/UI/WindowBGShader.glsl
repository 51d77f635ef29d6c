// A frozen picture behind a window, tinted and faded by _Tint.
uniform vec4 _Tint = vec4(1);

vec4 Shade(vec4 color) { return color * vec4(_Tint.rgb * _Tint.a, _Tint.a); }
