# Light that runs over the strongest walls, as one wave across the whole base.
queue 2000
texture _UVOffsetTex white
color _TintColor 0.45 0.85 1 1
float _WaveOffset 30
float _WaveRot_Sin 0.707
float _WaveRot_Cos 0.707
float _RemapPatternNoiseT 0
blend 1 1
depthwrite 0

level 0
between vec3 place;
vertex
void main() { place = WorldPosition(); gl_Position = ClipPosition(place); }
fragment
void main() {
    float behind = place.x * _WaveRot_Cos + place.z * _WaveRot_Sin - _WaveOffset;
    float wave = smoothstep(-0.4, 0.0, behind) * smoothstep(4.0, 0.0, behind);
    vec2 grain = place.xz * 2.0 + _UVOffsetTex_ST.zw * 7.0;
    float bolt = 0.45 + 0.24 * sin(grain.x + grain.y + sin(grain.y * 1.7 + _RemapPatternNoiseT * 9.0));
    result = vec4(_TintColor.rgb * wave * (0.22 + 0.78 * smoothstep(0.14, 0.04, abs(place.y - bolt))), 0.0);
}
