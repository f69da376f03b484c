# Parts of squad badges: grey pictures that take a colour as an overlay, so that shadows and lights stay what they are.
queue 2000
texture _MainTex white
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
    vec4 picture = texture(_MainTex, uv), over = tint * _Color;
    vec3 dark = 2.0 * picture.rgb * over.rgb, light = 1.0 - 2.0 * (1.0 - picture.rgb) * (1.0 - over.rgb);
    result = vec4(mix(dark, light, step(0.5, picture.rgb)), picture.a * over.a * Seen());
}
