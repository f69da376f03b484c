// A marking on the ground is drawn as if it were a little nearer, so that craters and flat stones do not hide it.
#ifdef VERTEX
vec4 MarkingPosition() {
    vec3 world = WorldPosition();
    vec4 place = ClipPosition(world), nearer = ClipPosition(mix(world, _CameraPosition.xyz, 0.01));
    return vec4(place.xy, nearer.z / nearer.w * place.w, place.w);
}
#endif
