# Letters. The picture holds distances: 0.5 on the outline, 1 and 0 a sixth of the font size inside and outside.
queue 2000
texture _MainTex clear
color _FaceColor 1 1 1 1
float _FaceDilate 0            # -1 to 1, of that sixth
color _OutlineColor 0 0 0 1
float _OutlineWidth 0          # 0 to 1, of that sixth
color _ShadowColor 0 0 0 0
vector _ShadowOffset 0 0 0 0   # in shares of the font size, up to a sixth
float _ShadowSoftness 0        # 0 to 1
vector _ClipBox -1000000000 -1000000000 1000000000 1000000000
vector _ClipSoftness 0 0 0 0
float _GroupAlpha 1
blend 5 10
cull 0

level 0
include Interface/Canvas
vertex
void main() { Place(); }
fragment
vec4 Over(vec4 front, vec4 back) {
    float alpha = front.a + back.a * (1.0 - front.a);
    return vec4((front.rgb * front.a + back.rgb * back.a * (1.0 - front.a)) / max(alpha, 0.0001), alpha);
}
float Covered(float distance, float edge, float softness) { return smoothstep(edge - softness, edge + softness, distance); }
void main() {
    float distance = texture(_MainTex, uv).a;
    // How far the distance goes in a pixel. The picture itself does not tell it in the middle of a thin stroke.
    float pixel = clamp(length(vec2(length(dFdx(uv)), length(dFdy(uv)))) * 0.5 * 1024.0 / 16.0, 0.001, 0.5);
    float edge = 0.5 - _FaceDilate * 0.5, outer = edge - _OutlineWidth * 0.5;
    result = _FaceColor * tint;
    result.a *= Covered(distance, edge, pixel);
    if (_OutlineWidth > 0.0)
        result = Over(result, vec4(_OutlineColor.rgb, _OutlineColor.a * tint.a * Covered(distance, outer, pixel)));
    if (_ShadowColor.a > 0.0) {
        float below = texture(_MainTex, uv - _ShadowOffset.xy * 48.0 / 1024.0).a;
        float shadow = Covered(below, outer, max(pixel, _ShadowSoftness * 0.4));
        result = Over(result, vec4(_ShadowColor.rgb, _ShadowColor.a * tint.a * shadow));
    }
    result.a *= Seen();
}
