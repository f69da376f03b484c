# The cells of a building, as a frame around a filling. A ring of light may spread over all such plates.
# _CircleTransform: minus the x and z of the ring's middle, its radius, its width.
queue 2000
color _Color 1 1 1 1
color _InearColor 1 1 1 0.3
vector _CircleTransform 0 0 0 0
blend 5 10

level 0
between vec4 place; // xy: on the plate, from -1 to 1; zw: on the map
vertex
void main() {
    vec3 world = WorldPosition();
    place = vec4(uv0.xy * 2.0 - 1.0, world.xz);
    gl_Position = ClipPosition(world);
}
fragment
void main() {
    vec2 aside = abs(place.xy);
    float outward = length(max(aside - 0.8, 0.0)) / 0.2; // 1 at the rounded edge
    result = mix(_InearColor, _Color, smoothstep(0.45, 0.6, outward));
    float ring = abs(length(place.zw + _CircleTransform.xy) - _CircleTransform.z) / max(_CircleTransform.w, 1e-5);
    result += max(1.0 - ring, 0.0) * 0.5 * _Color.a;
    result.a *= 1.0 - smoothstep(0.85, 1.0, outward);
}
