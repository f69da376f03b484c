# A sheen on an asteroid that the radar reaches, while its wave runs by.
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
    float share = (length(world.xz) - _WaveTransform.x) / max(_WaveTransform.y, 0.01);
    float wave = smoothstep(0.0, 0.8, share) * (1.0 - smoothstep(0.8, 1.0, share));
    result = vec4(_TintColor.rgb, 0.25 * wave);
}
