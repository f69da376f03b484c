# The dots of a ship's path.
queue 2100
texture _MainTex white
color _TintColor 1 1 1 1
blend 5 10
cull 0
depthwrite 0

level 0
between vec3 uv;
vertex
void main() { uv = vec3(Tiled(uv0.xy, _MainTex_ST), color.a); gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(vec2(fract(uv.x) * 4.0 - 2.0, uv.y * 2.0 - 1.0));
    result = vec4(_TintColor.rgb * 1.4, uv.z * (1.0 - smoothstep(0.6, 1.0, far)));
}
