# Shapes that one sees through: shields, rays, rings, smoke. Unlit, and densest at their outline.
queue 2000
color _TintColor 1 1 1 1
color _LampColor 0.35 0.88 1 1
float _Opacity 1
float _Middle 0.3
blend 5 10

level 0
between vec4 tint;
vertex
void main() {
    vec3 world = WorldPosition();
    vec3 eye = _CameraPosition.w > 0.5 ? -_CameraForward.xyz : normalize(_CameraPosition.xyz - world);
    float outline = 1.0 - abs(dot(WorldNormal(), eye));
    tint = vec4(color.rgb * mix(vec3(1.0), _LampColor.rgb, uv1.y), mix(_Middle, 1.0, outline * outline) * color.a * _Opacity);
    tint *= _TintColor;
    gl_Position = ClipPosition(world);
}
fragment
void main() { result = tint; }
