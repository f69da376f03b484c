// What painted models share. The light is worked out at the corners; only the shadow is looked up for each pixel.
// Lit surfaces end below 0.95 and lamps at 1: that is how CameraGlow tells them apart.
between vec3 world;
between vec4 shade; // the surface without the sun, squared, so that light adds up as it does outside; a: it is a lamp
between vec4 sun;   // a: how near the outline it is
between vec3 place;

vec3 Toned(vec3 light) {
    light = min(light * 1.2 / sqrt(1.0 + 1.1 * light * light), 0.89);
    return sqrt(max(light, 0.0));
}

#ifdef VERTEX
void PlaceVertex(vec3 dye) { // dye: what the colours of the mesh are multiplied by
    mat4 placement = Placement();
    mat3 axes = mat3(placement);
    vec3 facing = mat3(cross(axes[1], axes[2]), cross(axes[2], axes[0]), cross(axes[0], axes[1])) * normal;
    facing *= (determinant(axes) < 0.0 ? -1.0 : 1.0) / max(length(facing), 1e-10);
    place = position;
    world = (placement * vec4(position, 1.0)).xyz;
    gl_Position = ClipPosition(world);

    vec3 eye = _CameraPosition.w > 0.5 ? -_CameraForward.xyz : normalize(_CameraPosition.xyz - world);
    vec3 paint = color.rgb * dye * mix(vec3(1.0), uv1.x > 0.5 ? _LampColor.rgb : _TeamColor.rgb, uv1.y);
    paint *= paint;
    float open = mix(0.12, 1.0, color.a * color.a);
    vec3 around = mix(_AmbientEquator.rgb, facing.y > 0.0 ? _AmbientSky.rgb : _AmbientGround.rgb, abs(facing.y));
    vec3 back = _LightColors[1].rgb * max(dot(facing, _LightDirections[1].xyz), 0.0);
    float toSun = max(dot(facing, _LightDirections[0].xyz), 0.0);
    float gleam = pow(max(dot(facing, normalize(eye + _LightDirections[0].xyz)), 0.0), 24.0) * _Shine;
    float depth = smoothstep(0.0, 9.0, -world.y) * _Depth; // what hangs below the land sinks into space
    vec2 aside = gl_Position.xy / gl_Position.w * _Vignette; // the sun is strongest in the middle of the picture
    shade = vec4(mix(paint * (around * around + back) * open, vec3(0.012, 0.012, 0.05), depth), 0.0);
    sun.rgb = _LightColors[0].rgb * (paint * toSun + gleam * (paint + 0.25)) * mix(0.4, 1.0, open);
    sun.rgb *= (1.0 - depth) * max(1.0 - dot(aside, aside), 0.0);
    sun.a = 1.0 - max(dot(facing, eye), 0.0);
    if (uv1.x > 0.5) { // the lamps of an empty store are dim
        shade = vec4(paint * mix(0.1, 1.0, clamp(_FillLevel, 0.0, 1.0)), 1.0);
        sun.rgb = vec3(0.0);
    }
    world += facing * 0.04; // clear of its own shadow
#ifndef SHADOWED // nothing is left to do for each pixel
    shade.rgb = shade.a > 0.5 ? sqrt(shade.rgb) : Toned(shade.rgb + sun.rgb);
#endif
}

void PlaceVertex() { PlaceVertex(_Color.rgb); }
#else
vec4 Painted() {
#ifdef SHADOWED
    return vec4(shade.a > 0.5 ? sqrt(shade.rgb) : Toned(shade.rgb + sun.rgb * Shadow(world)), 1.0);
#else
    return vec4(shade.rgb, 1.0);
#endif
}

vec4 Highlighted(vec4 surface) {
#ifdef _HIGHLIGHT_LERP
    surface.rgb = mix(surface.rgb, _HighlightColor.rgb, _HighlightColor.a);
#endif
#ifdef _HIGHLIGHT_ADD
    surface.rgb += _HighlightColor.rgb * _HighlightColor.a;
#endif
#ifdef USE_RIM_COLOR_ON
    surface.rgb = mix(surface.rgb, _RimColor.rgb, _RimColor.a * sun.a * sun.a);
#endif
    return surface;
}
#endif
