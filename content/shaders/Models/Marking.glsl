// A marking on the ground is drawn as if it were a little nearer, so that craters and flat stones do not hide it.
#ifdef VERTEX
vec4 MarkingPosition(float share) { // share: of the way to the camera
    vec3 world = WorldPosition();
    vec4 place = ClipPosition(world), nearer = ClipPosition(mix(world, _CameraPosition.xyz, share));
    return vec4(place.xy, nearer.z / nearer.w * place.w, place.w);
}
vec4 MarkingPosition() { return MarkingPosition(0.01); }
#endif
