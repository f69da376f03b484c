# Embers on the ground, over a sheet. They go out one by one: all glow at 0, none at 1.
queue 2000
color _TintColor 1 0.42 0.08 1
float _Dissolve 0
blend 5 1
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { uv = uv0.xy; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    vec2 grid = uv * 7.0, cell = floor(grid);
    vec2 drawn = fract(sin(vec2(dot(cell, vec2(12.99, 78.23)), dot(cell, vec2(39.35, 11.14)))) * 43758.5453);
    float far = length(fract(grid) - 0.5 - 0.4 * (drawn - 0.5)), rim = smoothstep(0.5, 0.2, length(uv - 0.5));
    float alive = smoothstep(_Dissolve, _Dissolve + 0.15, drawn.x * rim);
    result = vec4(_TintColor.rgb, _TintColor.a * alive * smoothstep(0.1 + 0.2 * drawn.y, 0.05, far));
}
