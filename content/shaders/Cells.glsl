// Plain cells whose colours come with the vertices or from a sheet; "StencilCompOp" 6 keeps them off marked pixels.
uniform vec4 _Color = vec4(1);
uniform float StencilCompOp = 8.0;

vec4 Shade(vec4 color) { return color * vec4(_Color.rgb * _Color.a, _Color.a); }
