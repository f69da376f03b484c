# A painted model under ice: bare at a level of 0, covered at 1. The ice is whitest at the outline.
color _Color 1 1 1 1
color _TeamColor 0.5 0.55 0.7 1
color _LampColor 0.35 0.88 1 1
color _HighlightColor 0 0 0 0
color _RimColor 0 0 0 0
float _FillLevel 0
float _Shine 0.8
float _Vignette 0
float _Depth 0
float _GrangeLevel 1

level 0
include Models/Paint
vertex
void main() { PlaceVertex(); }
fragment
void main() {
    vec3 bare = Painted().rgb;
    vec3 ice = mix(vec3(0.16, 0.45, 0.8), vec3(0.82, 0.92, 0.94), min(dot(bare, vec3(0.35)) + sun.a * sun.a, 1.0));
    result = vec4(mix(bare, ice, _GrangeLevel), 1.0);
}
