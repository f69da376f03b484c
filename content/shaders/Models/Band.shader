# Glass over which a band of light slides; a view moves the band.
queue 2000
texture _GradientTex white
color _TintColor 1 1 1 1
float _Opacity 0.15
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { uv = Tiled(uv0.xy, _GradientTex_ST); gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() { result = vec4(_TintColor.rgb, max(_Opacity, smoothstep(0.5, 0.0, abs(uv.x - 0.5))) * _TintColor.a); }
