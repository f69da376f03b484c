// For every shader of canvas elements. Declare these beside it:
//     vector _ClipBox -1000000000 -1000000000 1000000000 1000000000
//     vector _ClipSoftness 0 0 0 0
//     float _GroupAlpha 1
between vec2 uv;
between vec2 onCanvas;
between vec4 tint;
#ifdef VERTEX
void Place() {
    uv = uv0.xy;
    onCanvas = position.xy;
    tint = color;
    gl_Position = ClipPosition(WorldPosition());
}
#else
float Seen() { // what masks, their soft edges and groups leave of a point
    vec2 inside = min(onCanvas - _ClipBox.xy, _ClipBox.zw - onCanvas);
    if (min(inside.x, inside.y) < 0.0) discard;
    vec2 soft = clamp(inside / max(_ClipSoftness.xy, vec2(1e-3)), 0.0, 1.0);
    return soft.x * soft.y * _GroupAlpha;
}
#endif
