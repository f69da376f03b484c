# A picture that a band of light sweeps over, from its left (0) to its right edge (1).
queue 2000
texture _MainTex white
color _Color 1 1 1 1
vector _ShineBox 0 0 1 1       # of the element on its canvas: left, bottom, width, height
float _ShinePlace 0
float _ShineStrength 0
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
void main() {
    result = texture(_MainTex, uv) * tint * _Color;
    vec2 share = (onCanvas - _ShineBox.xy) / max(_ShineBox.zw, vec2(1.0));
    // The band leans, and lies outside at both ends.
    float away = abs(share.x + share.y * 0.25 - mix(-0.3, 1.55, _ShinePlace));
    float light = smoothstep(0.25, 0.0, away);
    result.rgb += light * light * _ShineStrength * vec3(1.0, 0.98, 0.9);
    result.a *= Seen();
}
