# A painted model that was on fire: its seams glow while it is hot, and what has cooled is ash.
color _Color 1 1 1 1
color _TeamColor 0.16 0.5 0.96 1
color _LampColor 0.35 0.88 1 1
float _FillLevel 0
float _Shine 0.1
float _Vignette 0
float _Depth 0
float _GrangeLevel 0
float _AshLevel 1

level 0
include Models/Paint
vertex
void main() { PlaceVertex(); }
fragment
void main() {
    vec3 bare = Painted().rgb, ash = vec3(dot(bare, vec3(0.2)) + 0.05);
    float seam = abs(sin(place.x * 7.0 + 2.0 * sin(place.z * 5.0)) * sin(place.y * 9.0 + 2.0 * sin(place.x * 4.0)));
    result = vec4(mix(bare, ash, 0.75 * _AshLevel), 1.0);
    result.rgb += vec3(1.0, 0.35, 0.05) * _GrangeLevel * smoothstep(0.5, 0.0, seam);
}
