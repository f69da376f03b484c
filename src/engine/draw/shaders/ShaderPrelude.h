// What every shader of content/shaders finds ready: the mesh's streams, the camera, the lights. Its values are filled
// by CameraPass; content/shaders/README.md lists them for whoever writes a shader.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// The members stand in the order of the `Frame` block below. The shader finds them by offset and
// not by name, so a change here needs the same change there. Matrices and whole vectors of floats
// need no padding under std140: 5 * 64 + 9 * 16 = 464 bytes.
struct FrameBlock { // std140
    Matrix4 ViewProjection;
    // Shadow() takes xyz without dividing by w, so these have to be affine and give the lookup's
    // place and depth directly.
    Matrix4 ShadowMaps[4]; // world to a place in the shadow picture
    Vector4 CameraPosition, CameraForward, Time, ScreenParams;
    Vector4 AmbientSky, AmbientEquator, AmbientGround;
    // The ends in use have to rise, since Shadow() stops at the first that the depth does not
    // pass. With two maps that end at 10 and 40, a depth of 25 takes map 1 and a depth of 50
    // counts as lit.
    Vector4 ShadowEnds;   // distance along the camera's axis where each map ends
    // With no map in use Shadow() returns 1 before it reads an end. A softness of 0 takes one
    // sample instead of nine.
    Vector4 ShadowParams; // maps in use, size of one texel, softness in texels, 0
};

// Laid out as the `Lights` block. HalfLambert() adds up the four slots without a count, so a slot
// without a light needs a black colour.
struct LightBlock {        // std140; one for each layer
    Vector4 Directions[4]; // towards the light; w: 1 when the shadows are its
    Vector4 Colors[4];
};

struct ShaderPrelude {
    // Tied to `_Bones[768]` in the vertex text, which does not follow this number by itself. 768
    // rows of 16 bytes make 12288, within the 16384 that OpenGL ES 3.0 grants a uniform block.
    static constexpr int32_t MaximumBones = 256;

    // Has to stand before the stage's own text, which uses these names. The precisions are spelled
    // out because a fragment shader has no default for float, and a uniform that both stages use
    // must have the same precision in both.
    static constexpr std::string_view Both = R"(
precision highp float;
precision highp int;
precision highp sampler2D;
precision highp samplerCube;
precision highp sampler2DShadow;
layout(std140) uniform Frame {
    mat4 _ViewProjection;
    mat4 _ShadowMaps[4];
    vec4 _CameraPosition, _CameraForward, _Time, _ScreenParams;
    vec4 _AmbientSky, _AmbientEquator, _AmbientGround;
    vec4 _ShadowEnds, _ShadowParams;
};
layout(std140) uniform Lights {
    vec4 _LightDirections[4];
    vec4 _LightColors[4];
};
uniform mat4 _ObjectToWorld;
uniform vec4 _ObjectParams; // receives shadows, reflects, bones that move a corner, 0
uniform vec4 _ProbeColor;   // of the light probes around it; a: their weight

vec2 Tiled(vec2 uv, vec4 tiling) { return uv * tiling.xy + tiling.zw; }
)";

    // With bones, `_ObjectToWorld` is left out, so the bone rows have to lead to world space
    // themselves, and the weights in use should add up to 1. Bone 5 reads rows 15 to 17.
    // WorldNormal() turns by cross products of the columns, which keeps normals upright under
    // uneven scale; the sign test flips them back when the matrix mirrors.
    static constexpr std::string_view Vertex = R"(
#define VERTEX 1
#define between out
invariant gl_Position; // What is drawn over a model finds its depth again.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 uv0;
layout(location = 5) in vec4 uv1;
layout(location = 6) in vec4 uv2;
layout(location = 7) in vec4 uv3;
layout(location = 8) in vec4 bones;
layout(location = 9) in vec4 weights;
layout(std140) uniform Bones { vec4 _Bones[768]; }; // three rows each

mat4 Placement() {
    int count = int(_ObjectParams.z);
    if (count == 0) return _ObjectToWorld;
    vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
    for (int i = 0; i < count; ++i) {
        int row = int(bones[i]) * 3;
        x += _Bones[row] * weights[i];
        y += _Bones[row + 1] * weights[i];
        z += _Bones[row + 2] * weights[i];
    }
    return transpose(mat4(x, y, z, vec4(0.0, 0.0, 0.0, 1.0)));
}
vec3 WorldPosition() { return (Placement() * vec4(position, 1.0)).xyz; }
vec3 WorldDirection(vec3 direction) { return mat3(Placement()) * direction; }
vec3 WorldNormal() {
    mat3 m = mat3(Placement());
    mat3 turned = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1]));
    vec3 world = turned * normal * (dot(m[0], turned[0]) < 0.0 ? -1.0 : 1.0);
    return world / max(length(world), 1e-10);
}
vec4 ClipPosition(vec3 world) { return _ViewProjection * vec4(world, 1.0); }
)";

    // SHADOWED has to be defined ahead of this text to get the real lookup. In HalfLambert() a
    // light from the side has a share of 0.5, squared 0.25; in full shadow 0.35 of that stays,
    // about 0.09.
    static constexpr std::string_view Fragment = R"(
#define between in
uniform sampler2DShadow _ShadowPicture;
uniform samplerCube _Reflection;
layout(location = 0) out vec4 result;

vec3 Ambient(vec3 normal) {
    vec3 around = normal.y > 0.0 ? mix(_AmbientEquator.rgb, _AmbientSky.rgb, normal.y)
                                 : mix(_AmbientEquator.rgb, _AmbientGround.rgb, -normal.y);
    return mix(around, _ProbeColor.rgb, _ProbeColor.a);
}

// 1 in the light, 0 in the shadow.
#ifndef SHADOWED
float Shadow(vec3 world) { return 1.0; }
#else
float Shadow(vec3 world) {
    float depth = dot(world - _CameraPosition.xyz, _CameraForward.xyz);
    int map = 0;
    while (map < int(_ShadowParams.x) && depth > _ShadowEnds[map]) ++map;
    if (map == int(_ShadowParams.x)) return 1.0;
    vec3 place = (_ShadowMaps[map] * vec4(world, 1.0)).xyz;
    float reach = _ShadowParams.y * _ShadowParams.z;
    if (reach == 0.0) return texture(_ShadowPicture, place);
    float lit = 0.0;
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x) lit += texture(_ShadowPicture, place + vec3(float(x), float(y), 0.0) * reach);
    lit /= 9.0;
    float last = _ShadowEnds[int(_ShadowParams.x) - 1];
    return mix(lit, 1.0, smoothstep(last * 0.9, last, depth));
}
#endif

// Light wraps around half of the body's dark side.
vec3 HalfLambert(vec3 normal, vec3 world) {
    vec3 sum = Ambient(normal);
    for (int i = 0; i < 4; ++i) {
        float share = dot(normal, _LightDirections[i].xyz) * 0.5 + 0.5;
        float lit = _LightDirections[i].w == 0.0 ? 1.0 : Shadow(world + normal * 0.03); // not its own
        sum += _LightColors[i].rgb * share * share * mix(0.35, 1.0, lit);
    }
    return sum;
}
vec3 Reflected(vec3 normal, vec3 world) {
    return texture(_Reflection, reflect(normalize(world - _CameraPosition.xyz), normal)).rgb * _ObjectParams.y;
}
)";
};

} // namespace orvanta
