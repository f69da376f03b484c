# A ball of fire. Three fields of noise push its surface out, hottest where it bulges; a view gives them their weights.
vector _NoiseChannelFactor 0.34 0.33 0.33 0
color _TintColor 1 1 1 1

level 0
between float heat;
vertex
float Field(vec3 at, float from) { return sin(at.x * 4.3 + from) * sin(at.y * 3.7 - from) * sin(at.z * 4.9 + 2.0 * from); }
void main() {
    vec3 way = normalize(position);
    vec3 fields = vec3(Field(way, 0.4), Field(way.yzx, 1.9), Field(way.zxy, 3.1));
    heat = 0.5 + dot(fields, _NoiseChannelFactor.xyz) * 1.1;
    gl_Position = ClipPosition((Placement() * vec4(position * (0.75 + 0.5 * heat), 1.0)).xyz);
}
fragment
void main() { // in clear bands, as everything here is painted
    vec3 fire = heat > 0.62 ? vec3(1.0, 0.91, 0.63) : heat > 0.48 ? vec3(1.0, 0.71, 0.28) : vec3(1.0, 0.42, 0.13);
    result = vec4((heat > 0.2 ? fire : vec3(0.27, 0.2, 0.24)) * _TintColor.rgb, 1.0);
}
