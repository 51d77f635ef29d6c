// Colours a shape with the row of colours in _Grad: along a line that is turned by _Rotation, or outwards from a centre.
uniform sampler2D _Grad;
uniform vec4 _GradPlace = vec4(0);
uniform float _XOffset = 0.0;
uniform float _YOffset = 0.0;
uniform float _Radius = 1.0;
uniform float _Rotation = 0.0;

vec4 Shade(vec4 color) {
    vec2 at = (_GradPlace.x == 0.0 ? Place : Position * _GradPlace.xy + _GradPlace.zw) - 0.5;
#ifdef RADIAL
    float along = length(at - vec2(_XOffset, _YOffset)) * 2.0 / max(_Radius, 0.001);
#else
    float along = dot(at, vec2(cos(_Rotation), sin(_Rotation))) + 0.5;
#endif
    return color * texture(_Grad, vec2(clamp(along, 0.0, 1.0), 0.5));
}
