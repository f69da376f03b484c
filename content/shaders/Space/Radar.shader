# Circles around the player's asteroid, and a wave that runs outwards. Both vectors count cells from the middle.
queue 2050
color _TintColor 0.35 0.75 1 1
vector _WaveTransform 0 0 0 0
vector _FadeProp 0 0 1 1
blend 5 10
depthwrite 0

level 0
between vec2 place;
vertex
void main() { vec3 world = WorldPosition(); place = world.xz; gl_Position = ClipPosition(world); }
fragment
void main() {
    float far = length(place), pixel = fwidth(far);
    float shown = smoothstep(_FadeProp.x, _FadeProp.y, far) * (1.0 - smoothstep(_FadeProp.z, _FadeProp.w, far));
    float circles = 1.0 - smoothstep(0.0, 1.5 * pixel, abs(mod(far + 3.0, 6.0) - 3.0));
    float rim = 1.0 - smoothstep(pixel, 2.0 * pixel, abs(far - _FadeProp.w + 2.0 * pixel));
    float share = (far - _WaveTransform.x) / max(_WaveTransform.y, 0.01);
    float wave = step(0.0, share) * step(share, 1.0) * share * share;
    result = vec4(_TintColor.rgb, shown * (0.05 + 0.2 * circles + 0.2 * wave) + 0.4 * rim);
}
