# Drawn over a boosted building: it adds light, and bands of it rise along the outline.
queue 2000
color _TintColor 1 0.62 0.12 1
float _HighlightLevel 0
float _HexagonRimHiglight 0
blend 1 1

level 0
between vec2 shine;
vertex
void main() {
    vec3 world = WorldPosition();
    vec3 eye = _CameraPosition.w > 0.5 ? -_CameraForward.xyz : normalize(_CameraPosition.xyz - world);
    shine = vec2(1.0 - abs(dot(WorldNormal(), eye)), world.y);
    gl_Position = ClipPosition(world);
}
fragment
void main() {
    float band = smoothstep(0.7, 1.0, fract(shine.y * 0.8 - _HexagonRimHiglight));
    result = vec4(_TintColor.rgb * _HighlightLevel * (0.35 + shine.x * shine.x + band), 0.0);
}
