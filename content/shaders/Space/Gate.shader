# Where a ship's path meets an asteroid: half a ring that is open towards the path, +x.
queue 2105
color _TintColor 1 1 1 1
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 place;
vertex
void main() { place = uv0.xy * 2.0 - 1.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(place), pixel = fwidth(far);
    float ring = smoothstep(0.6 - pixel, 0.6, far) * (1.0 - smoothstep(0.85 - pixel, 0.85, far));
    float heart = 1.0 - smoothstep(0.3 - pixel, 0.3, far);
    result = vec4(_TintColor.rgb * 1.4, max(ring * step(place.x, 0.1), heart));
}
