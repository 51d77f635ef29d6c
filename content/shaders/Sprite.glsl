// A sprite with a colour of its own over that of its vertices.
uniform vec4 _Color = vec4(1);

vec4 Shade(vec4 color) { return color * vec4(_Color.rgb * _Color.a, _Color.a); }
