# Picture and vertex colour, blended by their alpha: what sprites, lines and particles without a material look like.
queue 2000
texture _MainTex white
color _Color 1 1 1 1
blend 5 10
cull 0

level 0
between vec2 uv;
between vec4 tint;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
    tint = color * _Color;
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() { result = texture(_MainTex, uv) * tint; }
