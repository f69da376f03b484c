# Pictures and plain colours of canvas elements.
queue 2000
texture _MainTex white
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
    result = texture(_MainTex, uv) * tint * _Color;
    result.a *= Seen();
}
