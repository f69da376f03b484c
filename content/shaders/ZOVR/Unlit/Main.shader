# A picture as it is, without any light.
texture _MainTex white
color _Color 1 1 1 1
keywords USE_VERTEX_COLOR_ON

level 0
between vec2 uv;
between vec4 tint;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
#ifdef USE_VERTEX_COLOR_ON
    tint = color * _Color;
#else
    tint = _Color;
#endif
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() { result = texture(_MainTex, uv) * tint; }
