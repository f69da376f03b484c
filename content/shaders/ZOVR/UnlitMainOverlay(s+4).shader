# The same over everything that was drawn before it.
queue 3004
texture _MainTex white
color _Color 1 1 1 1
blend 5 10
depthtest 8

level 0
between vec2 uv;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() { result = texture(_MainTex, uv) * _Color; }
