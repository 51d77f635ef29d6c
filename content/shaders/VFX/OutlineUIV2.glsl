// Softens the shape of a sprite: sideways, upwards, and once more while it is brought to its final size.
uniform float _Parameter = 1.0;

vec4 Soft(vec2 stride) {
    return Texel(Uv) * 0.227 + (Texel(Uv + stride * 1.385) + Texel(Uv - stride * 1.385)) * 0.3162 +
           (Texel(Uv + stride * 3.231) + Texel(Uv - stride * 3.231)) * 0.0703;
}

vec4 Shade(vec4 color) {
    if (pass == 1) return Soft(vec2(_Parameter * texelSize.x, 0.0));
    if (pass == 2) return Soft(vec2(0.0, _Parameter * texelSize.y));
    return color;
}
