# The air around a planet. It is densest at the rim, `_Rim` of the way from the middle, and brightest on the lit side.
queue 2020
color _TintColor 0.4 0.7 1 1
vector _LightDirection 0 1 0 0
float _Rim 0.8
float _Width 0.05
blend 5 1
depthwrite 0

level 0
between vec2 place;
vertex
void main() { place = uv0.xy * 2.0 - 1.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(place);
    float light = clamp(0.5 + 1.2 * dot(place / max(far, 0.001), _LightDirection.xz), 0.05, 1.0);
    float dense = exp(-abs(far - _Rim) / _Width) * (1.0 - smoothstep(0.9, 1.0, far));
    result = vec4(_TintColor.rgb, _TintColor.a * dense * light);
}
