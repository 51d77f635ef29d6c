// The plan view's ground under a building: its section's colour with a raster of cells.
uniform vec4 _Color = vec4(1);
uniform float _TilesX = 1.0;
uniform float _TilesY = 1.0;

vec4 Shade(vec4 color) {
    vec2 tiles = Place * vec2(_TilesX, _TilesY);
    vec2 toLine = 0.5 - abs(fract(tiles) - 0.5);
    vec2 lines = 1.0 - smoothstep(vec2(0.025), vec2(0.025) + fwidth(tiles) * 1.5, toLine);
    vec3 tint = mix(_Color.rgb, vec3(1.0), 0.55 * max(lines.x, lines.y));
    return color * vec4(tint * _Color.a, _Color.a);
}
