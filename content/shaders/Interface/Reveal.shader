# A picture that opens from the middle of the canvas to both sides.
# The z of _MaskTex_ST goes from 0 (closed) to 1 (open).
queue 2000
texture _MainTex white
texture _MaskTex white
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
    result.a *= smoothstep(0.0, 240.0, _MaskTex_ST.z * 500.0 - abs(onCanvas.x)) * Seen();
}
