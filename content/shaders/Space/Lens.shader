# Around a black hole of half the picture's width: no star is seen through it, and the light from behind bends over it.
queue 2008
color _HotColor 1 0.93 0.72 1
color _TintColor 1 0.5 0.14 1
blend 1 10
cull 0
depthwrite 0

level 0
between vec2 place;
vertex
void main() { place = uv0.xy * 4.0 - 2.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(place), above = smoothstep(-0.2, 0.7, place.y / max(far, 0.01));
    float dark = 0.9 * (1.0 - smoothstep(1.0, 1.9, far));
    float ring = exp(-abs(far - 1.06) / 0.035);
    float bent = above * smoothstep(1.08, 1.16, far) * (1.0 - smoothstep(1.18, 1.6, far));
    vec3 light = _HotColor.rgb * ring + mix(_HotColor.rgb, _TintColor.rgb, smoothstep(1.1, 1.4, far)) * bent;
    result = vec4(min(light, vec3(1.0)), max(dark, max(ring, bent)));
}
