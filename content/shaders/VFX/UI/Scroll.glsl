// A second picture that lies over the shape and moves sideways: shimmer on ribbons and banners.
uniform sampler2D _Tex;
uniform vec4 _TexPlace = vec4(0);
uniform float _Intensity = 1.0;
uniform float _OffsetX = 0.0;

vec4 Shade(vec4 color) {
    vec2 at = _TexPlace.x == 0.0 ? Place : Position * _TexPlace.xy + _TexPlace.zw;
    vec4 over = texture(_Tex, vec2(fract(at.x + _OffsetX), 1.0 - at.y));
    return vec4(color.rgb + over.rgb * _Intensity * color.a, color.a);
}
