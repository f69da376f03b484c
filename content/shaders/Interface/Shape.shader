# The outline of a picture mask: it colours nothing and leaves its mark in the stencil.
queue 2000
texture _MainTex white
vector _ClipBox -1000000000 -1000000000 1000000000 1000000000
vector _ClipSoftness 0 0 0 0
float _GroupAlpha 1
blend 0 1
cull 0

level 0
include Interface/Canvas
vertex
void main() { Place(); }
fragment
void main() {
    if (Seen() * texture(_MainTex, uv).a < 0.1) discard;
    result = vec4(0.0);
}
