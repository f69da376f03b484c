# A body that burns away: whole at a level of -width, gone at 1.
texture _MainTex white
color _Color 1 1 1 1
color _HighlightColor 0 0 0 0
color _RimColor 0 0 0 0
float _FillLevel 1
float _IncinerationLevel -0.1
float _IncinerationWide 0.1
float _IncinerationScale 1
texture _NoiseTex grey
texture _Gradient white
keywords _HIGHLIGHT_NONE _HIGHLIGHT_LERP _HIGHLIGHT_ADD
keywords USE_RIM_COLOR_ON

level 0
#define PLAIN 1
include ZOVR/HalfLambert/Surface
include ZOVR/HalfLambert/Burning
vertex
void main() { PlaceVertex(); }
fragment
void main() { result = Highlighted(Burning(LitSurface())); }

level 400
include ZOVR/HalfLambert/Surface
include ZOVR/HalfLambert/Burning
vertex
void main() { PlaceVertex(); }
fragment
void main() { result = Highlighted(Burning(LitSurface())); }
