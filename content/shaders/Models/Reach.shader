# How far a tower reaches: a bright circle on the ground, with a veil that thins towards its middle.
queue 2100
color _Color 1 1 1 1
blend 5 10
depthwrite 0

level 0
include Models/Marking
between vec2 uv;
vertex
void main() { uv = uv0.xy * 2.0 - 1.0; gl_Position = MarkingPosition(); }
fragment
void main() {
    float far = length(uv), pixel = fwidth(far);
    float inside = 1.0 - smoothstep(1.0 - pixel, 1.0, far);
    float line = smoothstep(1.0 - 3.5 * pixel, 1.0 - 2.5 * pixel, far);
    result = vec4(_Color.rgb, _Color.a * inside * max(line, 0.05 + 0.2 * pow(far, 8.0)));
}
