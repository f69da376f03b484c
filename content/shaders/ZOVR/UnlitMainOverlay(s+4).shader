# A painted model in one dim colour over its own: without light, deeper where it is closed in. Half of the colour is enough
# to tell it from its neighbours, and leaves it from looking like a ruin.
queue 1004
texture _MainTex white
color _Color 1 1 1 1

level 0
between vec2 uv;
between vec4 tint;
vertex
void main() {
    uv = Tiled(uv0.xy, _MainTex_ST);
    vec3 facing = WorldNormal();
    float relief = mix(0.35, 1.0, color.a) * (1.0 + 0.35 * facing.y - 0.3 * facing.x);
    tint = vec4(color.rgb * relief * mix(vec3(1.0), _Color.rgb, 0.5), _Color.a);
    gl_Position = ClipPosition(WorldPosition());
}
fragment
void main() { result = texture(_MainTex, uv) * tint; }
