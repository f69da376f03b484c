# What stands behind everything: a picture around the camera, or a cube map.
texture _MainTex white
cube _Tex black
color _Color 1 1 1 1
keywords SKY_CUBE_ON
cull 0
depthwrite 0

level 0
between vec3 way;
vertex
void main() {
    way = position;
    gl_Position = ClipPosition(_CameraPosition.xyz + position).xyww;
}
fragment
void main() {
#ifdef SKY_CUBE_ON
    result = texture(_Tex, way) * _Color;
#else
    vec3 to = normalize(way);
    // Around the seam at the back the picture jumps from 1 to 0: no smaller copies there.
    vec2 uv = vec2(atan(to.x, to.z) / 6.2831853 + 0.5, asin(to.y) / 3.1415927 + 0.5);
    result = textureLod(_MainTex, uv, 0.0) * _Color;
#endif
}
