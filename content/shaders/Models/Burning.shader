# A painted model that burns away: whole at a level of -width, gone at 1.
color _Color 1 1 1 1
color _TeamColor 0.16 0.5 0.96 1
color _LampColor 0.35 0.88 1 1
color _HighlightColor 0 0 0 0
color _RimColor 0 0 0 0
float _FillLevel 1
float _Shine 0.35
float _Vignette 0
float _Depth 0
keywords _HIGHLIGHT_NONE _HIGHLIGHT_LERP _HIGHLIGHT_ADD
keywords USE_RIM_COLOR_ON
float _IncinerationLevel -0.1
float _IncinerationWide 0.1
float _IncinerationScale 1
texture _NoiseTex grey
texture _Gradient white

level 0
include Models/Paint
include ZOVR/HalfLambert/Burning
vertex
void main() { PlaceVertex(); }
fragment
void main() { result = Highlighted(Burning(Painted())); }
