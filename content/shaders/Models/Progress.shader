# What a perk covers: a faint disc with a rim, and within it a band that closes as the time runs out.
# The z of _MaskTex_ST goes from 0.5 (open) to -0.5 (closed).
queue 2000
color _TintColor 1 1 1 1
texture _MaskTex white
float _Opacity 1
blend 5 10

level 0
include Models/Marking
between vec2 uv;
vertex
void main() { uv = uv0.xy * 2.0 - 1.0; gl_Position = MarkingPosition(); }
fragment
void main() {
    float far = length(uv), around = atan(-uv.x, -uv.y) / 6.2831853 + 0.5;
    float band = step(0.86, far) * step(far, 0.93) * step(around, 0.5 - _MaskTex_ST.z);
    float share = max(0.1 + 0.22 * far * far, max(0.95 * smoothstep(0.955, 0.965, far), 0.8 * band));
    result = vec4(_TintColor.rgb, _TintColor.a * _Opacity * share * (1.0 - smoothstep(0.99, 1.0, far)));
}
