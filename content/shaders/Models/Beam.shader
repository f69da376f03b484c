# Light without a body: beams, flashes and bolts. Views colour and fade it by either of its colours.
queue 2000
color _Color 1 1 1 1
color _TintColor 1 1 1 1
float _Opacity 1
blend 5 10
cull 0

level 0
between vec4 tint;
vertex
void main() {
    tint = vec4(color.rgb, color.a * _Opacity) * _Color * _TintColor;
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() { result = tint; }
