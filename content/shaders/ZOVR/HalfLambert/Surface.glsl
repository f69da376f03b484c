// What the lit surfaces share. PLAIN: the light is worked out at the vertices, without shadows and reflections.
between vec2 uv;
between vec4 tint;
between vec3 place;
#ifdef PLAIN
between vec3 light;
#else
between vec3 turned;
between vec3 world;
#endif

#ifdef VERTEX
void PlaceVertex() {
    vec3 at = WorldPosition();
    vec3 facing = WorldNormal();
    uv = Tiled(uv0.xy, _MainTex_ST);
    tint = color * _Color;
    place = position;
#ifdef PLAIN
    light = mix(_AmbientEquator.rgb, _AmbientSky.rgb, facing.y * 0.5 + 0.5);
    for (int i = 0; i < 4; ++i) {
        float share = dot(facing, _LightDirections[i].xyz) * 0.5 + 0.5;
        light += _LightColors[i].rgb * share * share;
    }
#else
    world = at;
    turned = facing;
#endif
    gl_Position = ClipPosition(at);
}
#else
vec4 LitSurface() {
    vec4 surface = texture(_MainTex, uv) * tint;
#ifdef PLAIN
    surface.rgb *= light;
#else
    vec3 facing = normalize(turned);
    surface.rgb = surface.rgb * HalfLambert(facing, world) + Reflected(facing, world) * 0.15;
#endif
    surface.rgb *= mix(0.35, 1.0, _FillLevel); // what is not filled yet is dim
    return surface;
}

vec4 Highlighted(vec4 surface) {
#ifdef _HIGHLIGHT_LERP
    surface.rgb = mix(surface.rgb, _HighlightColor.rgb, _HighlightColor.a);
#endif
#ifdef _HIGHLIGHT_ADD
    surface.rgb += _HighlightColor.rgb * _HighlightColor.a;
#endif
#if defined(USE_RIM_COLOR_ON) && !defined(PLAIN)
    float rim = 1.0 - max(dot(normalize(turned), normalize(_CameraPosition.xyz - world)), 0.0);
    surface.rgb = mix(surface.rgb, _RimColor.rgb, _RimColor.a * rim * rim);
#endif
    return surface;
}
#endif
