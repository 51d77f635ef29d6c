// A border along the cells, in stitches.
uniform vec4 _Color = vec4(1.0, 0.965, 0.847, 1.0);

vec4 Shade(vec4 color) {
    float stitch = abs(fract(Position.x / 0.459) - 0.5);
    return color * vec4(_Color.rgb, 1.0) * _Color.a * smoothstep(0.32, 0.28, stitch);
}
