# The cells that a building stands on. _MainTex_ST holds how many there are each way.
queue 2100
color _TintColor 1 1 1 0.8
vector _MainTex_ST 1 1 0 0
blend 5 10
depthwrite 0

level 0
include Models/Marking
between vec2 uv;
vertex
void main() { uv = uv0.xy * _MainTex_ST.xy; gl_Position = MarkingPosition(); }
fragment
void main() {
    vec2 toRim = min(uv, _MainTex_ST.xy - uv), inCell = abs(fract(uv) - 0.5);
    float rim = 1.0 - smoothstep(0.08, 0.12, min(toRim.x, toRim.y));
    float seam = smoothstep(0.44, 0.48, max(inCell.x, inCell.y));
    result = vec4(_TintColor.rgb, _TintColor.a * max(rim, 0.65 + 0.2 * seam));
}
