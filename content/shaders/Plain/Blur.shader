# One pass of a blur over the whole target, along the step _Radius. Its positions are used as they are.
queue 2000
texture _MainTex black
vector _Radius 0 0 0 0
cull 0
depthtest 8

level 0
between vec2 uv;
vertex
void main() {
    uv = uv0.xy;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}
fragment
void main() { // pairs of texels, each read at the point between them that weighs both right
    vec2 near = _Radius.xy * 2.7692, far = _Radius.xy * 6.4615;
    result = texture(_MainTex, uv) * 0.2270 + (texture(_MainTex, uv + near) + texture(_MainTex, uv - near)) * 0.3162 +
             (texture(_MainTex, uv + far) + texture(_MainTex, uv - far)) * 0.0703;
}
