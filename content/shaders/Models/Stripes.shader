# Bars across a sheet: the links of a tank's tracks, or light that runs along a ray.
queue 2000
texture _MainTex white
color _TintColor 1 1 1 1
float _Soft 0.1
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { uv = Tiled(uv0.xy, _MainTex_ST); gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = abs(fract(uv.y) - 0.5) * 2.0;
    result = vec4(_TintColor.rgb, _TintColor.a * smoothstep(0.55 + _Soft, 0.55 - _Soft, far));
}
