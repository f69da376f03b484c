# The light that runs along a ship's path.
queue 2110
texture _MainTex white
blend 5 1
cull 0
depthwrite 0

level 0
between vec3 uv;
vertex
void main() { uv = vec3(Tiled(uv0.xy, _MainTex_ST), color.a); gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() { result = vec4(1.0, 1.0, 1.0, uv.z * max(1.0 - length(uv.xy * 2.0 - 1.0), 0.0)); }
