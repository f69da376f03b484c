# Pictures that a camera has drawn over black without opacity: their colours already have their share of each point.
queue 2000
texture _MainTex white
color _Color 1 1 1 1
vector _ClipBox -1000000000 -1000000000 1000000000 1000000000
vector _ClipSoftness 0 0 0 0
float _GroupAlpha 1
blend 1 10
cull 0

level 0
include Interface/Canvas
vertex
void main() { Place(); }
fragment
void main() {
    vec4 shown = tint * _Color;
    result = texture(_MainTex, uv) * vec4(shown.rgb, 1.0) * shown.a * Seen();
}
