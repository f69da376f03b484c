# A painted model in one dim colour over its own. Its lamps and the colours of its side stay: they tell whose it is.
queue 1004
texture _MainTex white
color _Color 1 1 1 1
color _TeamColor 0.91 0.26 0.18 1
color _LampColor 1 0.54 0.24 1
float _FillLevel 1
float _Shine 0.35
float _Vignette 0
float _Depth 0

level 0
include Models/Paint
between vec2 uv;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
    PlaceVertex(mix(_Color.rgb, vec3(1.0), max(0.5, max(uv1.x, uv1.y))));
}
fragment
void main() { result = texture(_MainTex, uv) * Painted(); }
