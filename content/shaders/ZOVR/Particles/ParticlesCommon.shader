# Sparks, flames and glows: they add their light, so black adds nothing.
queue 2000
texture _MainTex white
color _TintColor 1 1 1 1
float _Opacity 1
blend 5 1
cull 0

level 0
between vec2 uv;
between vec4 tint;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
    tint = color * _TintColor;
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() {
    result = texture(_MainTex, uv) * tint;
    result.a *= _Opacity;
}
