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
const float places[6] = float[](2.970, 6.930, 10.890, 14.852, 18.812, 22.774);
const float weights[6] = float[](0.1538, 0.1261, 0.0883, 0.0528, 0.0269, 0.0117);
void main() { // pairs of texels, each read at the point between them that weighs both right
    result = texture(_MainTex, uv) * 0.0808;
    for (int i = 0; i < 6; ++i) {
        vec2 way = _Radius.xy * places[i];
        result += (texture(_MainTex, uv + way) + texture(_MainTex, uv - way)) * weights[i];
    }
}
