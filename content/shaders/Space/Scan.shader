# Lines of height on an asteroid that the radar reaches. They flare up when its wave runs by.
queue 2030
color _TintColor 0.35 0.75 1 1
vector _WaveTransform 0 0 0 0
vector _FadeProp 0 0 1 1
blend 5 1
depthwrite 0

level 0
between vec3 world;
vertex
void main() { world = WorldPosition(); gl_Position = ClipPosition(world); }
fragment
void main() {
    float far = length(world.xz), height = world.y * 2.0;
    float lines = 1.0 - smoothstep(0.0, 1.5 * fwidth(height), abs(fract(height) - 0.5));
    float share = (far - _WaveTransform.x) / max(_WaveTransform.y, 0.01);
    float wave = step(0.0, share) * step(share, 1.0) * share * share;
    result = vec4(_TintColor.rgb, lines * (0.12 + 0.7 * wave));
}
