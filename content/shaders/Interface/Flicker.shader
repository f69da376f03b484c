# A picture that flickers: its colours part to the side, as far as the noise and the strength say.
queue 2000
texture _MainTex white
texture _NoiseTex grey
vector _OffsetChanel 0.04 0 -0.04 0   # x, y, z: to the side, of red, green and blue; w: how strong
color _Color 1 1 1 1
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
    float noise = texture(_NoiseTex, Tiled(uv, _NoiseTex_ST)).r;
    vec3 way = _OffsetChanel.xyz * _OffsetChanel.w * (noise - 0.5) * 2.0;
    vec4 red = texture(_MainTex, uv + vec2(way.x, 0.0)), green = texture(_MainTex, uv + vec2(way.y, 0.0)),
         blue = texture(_MainTex, uv + vec2(way.z, 0.0));
    float alpha = max(red.a, max(green.a, blue.a));
    result = vec4(red.r * red.a, green.g * green.a, blue.b * blue.a, alpha) * tint * _Color;
    result.rgb /= max(alpha, 0.0001);
    result.a *= Seen();
}
