# Bodies of buildings and units: light wraps around them, hits flash and buffs glow.
texture _MainTex white
color _Color 1 1 1 1
color _HighlightColor 0 0 0 0
color _RimColor 0 0 0 0
float _FillLevel 1
keywords _HIGHLIGHT_NONE _HIGHLIGHT_LERP _HIGHLIGHT_ADD
keywords USE_RIM_COLOR_ON

level 0
#define PLAIN 1
include ZOVR/HalfLambert/Surface
vertex
void main() { PlaceVertex(); }
fragment
void main() { result = Highlighted(LitSurface()); }

level 400
include ZOVR/HalfLambert/Surface
vertex
void main() { PlaceVertex(); }
fragment
void main() { result = Highlighted(LitSurface()); }
