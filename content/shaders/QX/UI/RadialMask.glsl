// A ring or disc that fills clockwise from the top: _Float0 is the part that is cut off.
uniform float _Float0 = 0.0;
uniform float _OffsetX = 0.98;
uniform float _OffsetY = 0.79;
uniform vec4 _Color = vec4(0.35, 0.8, 0.3, 1);

vec4 Shade(vec4 color) {
    vec2 at = Place * 2.0 - 1.0;
    float turn = fract(atan(at.x, at.y) / 6.2831853 + 1.0);
    float soft = fwidth(length(at)) / 6.2831853 / max(length(at), 0.05);
    float filled = 1.0 - _Float0;
    float inside = clamp((filled - turn) / max(soft, 0.0001) + 0.5, 0.0, 1.0) * step(0.0001, filled);
    if (filled >= 0.9999) inside = 1.0;
    // The light end of the ring lies where the offsets point.
    float light = 0.9 + 0.1 * dot(at, vec2(_OffsetX, _OffsetY));
    return color * vec4(_Color.rgb * light * _Color.a, _Color.a) * inside;
}
