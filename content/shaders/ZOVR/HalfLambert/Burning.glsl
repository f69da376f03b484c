// A noise decides what burns first, a gradient colours the seam.
#ifndef VERTEX
vec4 Burning(vec4 surface) {
    vec2 grain = (place.xy + place.zz * vec2(0.7, 0.3)) * _IncinerationScale;
    float whole = (texture(_NoiseTex, grain).r - _IncinerationLevel) / max(_IncinerationWide, 1e-4);
    if (whole < 0.0 || _IncinerationLevel >= 1.0) discard;
    if (whole < 1.0) surface.rgb = mix(texture(_Gradient, vec2(whole, 0.5)).rgb, surface.rgb, whole * whole);
    return surface;
}
#endif
