# Quads for the whole screen in vertex colours, such as the bars over units. Their positions are used as they are.
queue 3000
texture _MainTex white
blend 5 10
cull 0
depthtest 8

level 0
between vec2 uv;
between vec4 tint;
vertex
void main() {
    uv = uv0.xy;
    tint = color;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}
fragment
void main() { result = texture(_MainTex, uv) * tint; }
