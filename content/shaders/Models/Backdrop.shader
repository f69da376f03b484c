# A picture behind everything, over the whole screen; its mesh is a sheet that stands in the camera's view.
queue 1900
texture _MainTex black
cull 0
depthwrite 0

level 0
between vec2 uv;
vertex
void main() { // the picture is 16:9; what does not fit is cut off
    float wider = _ScreenParams.x / _ScreenParams.y * 0.5625;
    uv = (uv0.xy - 0.5) * vec2(min(wider, 1.0), min(1.0 / wider, 1.0)) + 0.5;
    gl_Position = vec4(uv0.xy * 2.0 - 1.0, 1.0, 1.0);
}
fragment
void main() { result = textureLod(_MainTex, uv, 0.0); }
