# The border of a region. It fades with its height; a slice of it rises and vanishes.
queue 2060
color _TintColor 1 1 1 1
color _Color 1 1 1 1
float _SliceValue 0
float _Height 0
blend 5 10
cull 0
depthwrite 0

level 0
between float height;
vertex
void main() { height = position.y; gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() {
    float left = _Height > 0.0 ? 1.0 - clamp(height / _Height, 0.0, 1.0) : 1.0;
    result = _TintColor * _Color * vec4(1.0, 1.0, 1.0, left * (1.0 - _SliceValue));
}
