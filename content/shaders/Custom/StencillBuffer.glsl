// Draws nothing that is seen; its material clears the marks that closed zones have left.
uniform vec4 _Color = vec4(0);

vec4 Shade(vec4 color) { return color * vec4(_Color.rgb * _Color.a, _Color.a); }
