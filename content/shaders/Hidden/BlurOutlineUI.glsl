// One step of softening.
vec4 Shade(vec4 color) {
    vec4 sum = color * 4.0;
    for (int i = 0; i < 4; ++i) {
        vec2 side = vec2(i % 2 * 2 - 1, i / 2 * 2 - 1) * texelSize;
        sum += Texel(Uv + side * 1.5) * 2.0 + Texel(Uv + vec2(side.x, side.y * float(i % 2)) * 2.5);
    }
    return sum / 16.0;
}
