// What is locked or out of reach: without colour, and a little lighter.
uniform float _Strength = 1.0;

vec4 Shade(vec4 color) {
    float light = dot(color.rgb, vec3(0.3, 0.59, 0.11));
    return vec4(mix(color.rgb, vec3(mix(light, color.a, 0.15)), _Strength), color.a);
}
