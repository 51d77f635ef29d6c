// Pass 0 makes a half as large, soft copy. Pass 1 mixes the two copies between which _Step lies, without visible pixels.
uniform sampler2D _Softer;
uniform float _Step = 0.0;

// A smooth curve through four neighbours in each direction, read as four mixed pixels.
vec4 Smooth(sampler2D from, vec2 uv) {
    vec2 size = vec2(textureSize(from, 0));
    vec2 at = uv * size - 0.5;
    vec2 f = fract(at);
    at -= f;
    vec2 f2 = f * f;
    vec2 f3 = f2 * f;
    vec2 w0 = (1.0 - 3.0 * f + 3.0 * f2 - f3) / 6.0;
    vec2 w1 = (4.0 - 6.0 * f2 + 3.0 * f3) / 6.0;
    vec2 w3 = f3 / 6.0;
    vec2 low = w0 + w1;
    vec2 high = 1.0 - low;
    vec2 from0 = (at - 0.5 + w1 / low) / size;
    vec2 from1 = (at + 1.5 + w3 / high) / size;
    return (texture(from, from0) * low.x + texture(from, vec2(from1.x, from0.y)) * high.x) * low.y +
           (texture(from, vec2(from0.x, from1.y)) * low.x + texture(from, from1) * high.x) * high.y;
}

vec4 Shade(vec4 color) {
    if (pass == 0) {
        vec4 sum = Texel(Uv) * 4.0;
        for (int i = 0; i < 4; ++i) {
            float side = float(i / 2 * 2 - 1);
            float other = float(i % 2 * 2 - 1);
            sum += Texel(Uv + vec2(side, other) * texelSize * 1.5) * 1.5;
            sum += Texel(Uv + (i % 2 == 0 ? vec2(side, 0.0) : vec2(0.0, side)) * texelSize * 3.0) * 1.5;
        }
        return sum / 16.0;
    }
    vec4 sharper = _Step < 1.0 ? color : Smooth(picture, Uv);
    return mix(sharper, Smooth(_Softer, Uv), fract(_Step));
}
