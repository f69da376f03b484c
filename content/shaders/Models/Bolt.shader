# Lightning over a sheet, along its v. Its picture has four bolts side by side: a view shows one after the other.
queue 2000
texture _MainTex white
color _TintColor 1 1 1 1
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { uv = Tiled(uv0.xy, _MainTex_ST); gl_Position = ClipPosition(WorldPosition()); }
fragment
float Drawn(float step, float bolt) { return fract(sin(step * 12.9898 + bolt * 78.233) * 43758.5453) - 0.5; }
void main() {
    float bolt = floor(fract(uv.x) * 4.0), along = uv.y * 7.0, step = floor(along);
    float way = mix(Drawn(step, bolt), Drawn(step + 1.0, bolt), fract(along)) * 0.7;
    float far = abs(fract(uv.x * 4.0) - 0.5 - way);
    float light = smoothstep(0.16, 0.0, far), glow = smoothstep(0.4, 0.0, far) * 0.35;
    result = vec4(mix(_TintColor.rgb, vec3(1.0), light * 0.7), max(light, glow) * _TintColor.a);
}
