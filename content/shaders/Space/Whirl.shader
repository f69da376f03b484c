# What circles a black hole: white-hot within, dim without, and drawn out into arms.
queue 2012
color _HotColor 1 0.93 0.72 1
color _TintColor 1 0.5 0.14 1
color _EdgeColor 0.5 0.1 0.42 1
blend 5 10
cull 0
depthwrite 0

level 0
between vec2 place;
vertex
void main() { place = uv0.xy * 2.0 - 1.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(place), rim = (far - 0.42) / 0.58, wound = 9.0 * log(max(far, 0.01)), turn = atan(place.y, place.x);
    float arms = 0.5 + 0.5 * sin(2.0 * turn + wound + 0.8 * _Time.y);
    float strands = 0.5 + 0.5 * sin(5.0 * turn + 2.6 * wound + 2.0 * _Time.y);
    vec3 tint = mix(_HotColor.rgb, _TintColor.rgb, smoothstep(0.02, 0.32, rim));
    tint = mix(tint, _EdgeColor.rgb, smoothstep(0.35, 0.95, rim));
    float coming = 1.0 - 0.3 * place.x; // what flies towards the eye is brighter
    float dense = smoothstep(0.0, 0.06, rim) * (1.0 - smoothstep(0.2 + 0.45 * arms, 0.6 + 0.4 * arms, rim));
    result = vec4(tint * coming * (0.78 + 0.3 * strands), dense * mix(1.0, 0.55 + 0.45 * strands, clamp(rim, 0.0, 1.0)));
}
