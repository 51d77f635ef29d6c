// The veil over land that is still closed: black vertices are veiled, white ones are not. Faint stripes run along the
// cells, so that it reads as a place of its own and not as a shadow.
uniform vec4 _Color = vec4(0.10, 0.19, 0.36, 0.5);

vec4 Shade(vec4 color) {
    float cell = Position.x / 0.459 - Position.y / 0.2280677;
    float stripe = smoothstep(0.21, 0.25, abs(fract(cell / 6.0) - 0.5));
    float veil = _Color.a * (1.0 - Tint.r) * (1.0 - 0.12 * stripe);
    return vec4(_Color.rgb * veil, veil);
}
