# A thin circle on the plane of the asteroid map.
queue 2100
color _TintColor 0.35 0.75 1 0.3
blend 5 10
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { uv = uv0.xy * 2.0 - 1.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(uv), pixel = fwidth(far);
    result = vec4(_TintColor.rgb, _TintColor.a * (1.0 - smoothstep(pixel, 2.0 * pixel, abs(far - 1.0 + 2.0 * pixel))));
}
