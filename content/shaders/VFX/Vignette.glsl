// Darkens the edges of the screen: clear up to _FIn from the middle, darkest from _FOut on. _Pow is how dark.
uniform float _Pow = 0.5;
uniform float _FIn = 0.35;
uniform float _FOut = 0.95;

vec4 Shade(vec4 color) {
    float away = length((Uv - 0.5) * vec2(1.15, 1.0)) * 1.4;
    float dark = smoothstep(_FIn, max(_FOut, _FIn + 0.001), away) * _Pow;
    // Night blue rather than black: the town stays warm.
    return vec4(mix(color.rgb, vec3(0.07, 0.05, 0.16), dark), color.a);
}
