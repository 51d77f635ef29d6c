// A picture that fills the shape and comes round at its edges as its offset changes.
uniform sampler2D _MainTex;
uniform vec4 _MainTexPlace = vec4(1, 1, 0, 0);

vec4 Shade(vec4 color) {
    vec2 at = fract(Place * _MainTexPlace.xy - _MainTexPlace.zw);
    vec4 over = textureLod(_MainTex, vec2(at.x, 1.0 - at.y), 0.0);
    return over * color.a + color * (1.0 - over.a);
}
