# Pictures of canvas elements that are switched off: their light alone, on a gradient from dark to bright.
queue 2000
texture _MainTex white
texture _GradientTex white
color _Color 1 1 1 1
vector _ClipBox -1000000000 -1000000000 1000000000 1000000000
vector _ClipSoftness 0 0 0 0
float _GroupAlpha 1
blend 5 10
cull 0

level 0
include Interface/Canvas
vertex
void main() { Place(); }
fragment
void main() {
    vec4 own = texture(_MainTex, uv) * tint * _Color;
    float light = dot(own.rgb, vec3(0.3, 0.59, 0.11));
    result = vec4(texture(_GradientTex, vec2(light, 0.5)).rgb * mix(0.12, 0.72, light), own.a);
    result.a *= Seen();
}
