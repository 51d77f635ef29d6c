// An icon that can be squeezed from its middle while its rectangle keeps its size.
uniform float _Width = 1.0;
uniform float _Height = 1.0;

vec4 Shade(vec4 color) {
    vec2 size = max(vec2(_Width, _Height), 0.01);
    vec2 at = (Place - 0.5) / size + 0.5;
    vec2 inside = step(vec2(0.0), at) * step(at, vec2(1.0));
    // Where the sprite lies on its page follows from how fast both places change.
    mat2 toUv = mat2(dFdx(Uv), dFdy(Uv)) * inverse(mat2(dFdx(Place), dFdy(Place)));
    return Texel(Uv + toUv * (at - Place)) * Tint * inside.x * inside.y;
}
