# A region of the war map: dots around its asteroid, and a wave that runs outwards from there. White, the grid fills it.
queue 2040
texture _Grid black
color _Color 0.2 0.5 1 0.5
vector _HoleCenter 0 0 0 0
float _WaveStartRadius 0
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 place;
vertex
void main() { vec3 world = WorldPosition(); place = world.xz; gl_Position = ClipPosition(world); }
fragment
void main() {
    float far = length(place - _HoleCenter.xy), behind = _WaveStartRadius - far;
    float wave = step(0.0, behind) * exp(-behind);
    float dots = 1.0 - smoothstep(0.1, 0.16, length(fract(place) - 0.5));
    float filled = texture(_Grid, vec2(0.5)).r;
    result = vec4(_Color.rgb, _Color.a * (0.3 + 0.5 * dots + 0.4 * filled + 0.5 * wave) * smoothstep(1.5, 3.5, far));
}
