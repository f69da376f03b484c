# Pictures of canvas elements that are switched off: dim blue, with a trace of their own colours.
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
    vec3 blue = mix(vec3(0.14, 0.18, 0.31), vec3(0.42, 0.49, 0.70), light * light);
    result = vec4(texture(_GradientTex, vec2(light, 0.5)).rgb * mix(blue, own.rgb * 0.7, 0.08), own.a);
    result.a *= Seen();
}
