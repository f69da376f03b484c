# One layer of a planet: a flat disc that looks like a ball. Its picture runs around it, and one side lies in the dark.
queue 2010
texture _MainTex white
color _Color 1 1 1 1
vector _LightDirection 0 1 0 0
blend 5 10
depthwrite 0

level 0
between vec2 place;
vertex
void main() { place = uv0.xy * 2.0 - 1.0; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float far = length(place), pixel = fwidth(far);
    vec3 normal = vec3(place.x, sqrt(max(1.0 - far * far, 0.0)), place.y);
    vec2 uv = vec2(asin(clamp(place.x / max(sqrt(1.0 - place.y * place.y), 0.001), -1.0, 1.0)), asin(place.y) * 2.0);
    vec4 ground = textureLod(_MainTex, Tiled(uv / 6.2831853 + 0.5, _MainTex_ST), 0.0);
    float light = clamp(dot(normal, _LightDirection.xyz) * 1.1, 0.0, 1.0);
    result = vec4(ground.rgb * _Color.rgb * (0.08 + 0.92 * light),
                  ground.a * _Color.a * (1.0 - smoothstep(1.0 - 2.0 * pixel, 1.0, far)));
}
