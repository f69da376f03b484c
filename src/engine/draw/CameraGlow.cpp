/*
 * Lays a glow over the brightest parts of a camera's picture. Paint shrinks the target into a
 * small picture that keeps only what is near full strength, blurs it to and fro between two small
 * pictures, and blends the result over the target. Prepare has to succeed first, as it compiles
 * the programs for the current life of the device and sizes the small pictures.
 */
#include "engine/draw/CameraGlow.h"

#include <GLES3/gl3.h>

#include "engine/draw/Painter.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/shaders/ShaderProgram.h"
#include "engine/scene/Fields.h"

namespace orvanta {

namespace {

constexpr int32_t SmallHeight = 180; // so the glow is as wide on every screen

// One triangle without any vertex buffer: ids 0, 1 and 2 give uv (0, 0), (2, 0) and (0, 2), and
// the part inside the clip square runs from 0 to 1.
constexpr std::string_view Corners = R"(#version 300 es
out vec2 uv;
void main() {
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
})";

constexpr std::string_view Head = R"(#version 300 es
precision highp float;
uniform sampler2D from;
uniform vec2 way;
in vec2 uv;
out vec4 result;
)";

// A sample whose strongest channel is 0.95 or less adds nothing, and one at 0.97 counts half. The
// min is needed because texelFetch has no defined result outside the texture.
constexpr std::string_view Pick = R"(void main() {
    vec2 size = vec2(textureSize(from, 0));
    result = vec4(0.0);
    for (int i = 0; i < 9; ++i) {
        vec2 place = (uv + vec2(i % 3 - 1, i / 3 - 1) * way) * size;
        vec3 seen = texelFetch(from, ivec2(min(place, size - 1.0)), 0).rgb;
        result.rgb += seen * seen * smoothstep(0.95, 0.99, max(seen.r, max(seen.g, seen.b))) / 9.0;
    }
})";

// The offsets lie between texels, so linear filtering reads two with one fetch. The weights add up
// to 0.227 + 2 * 0.316 + 2 * 0.070 = 0.999, which keeps the brightness.
constexpr std::string_view Blur = R"(vec4 Both(float far) {
    return texture(from, uv + way * far) + texture(from, uv - way * far);
}
void main() { result = texture(from, uv) * 0.227 + Both(1.385) * 0.316 + Both(3.231) * 0.070; })";

// Here way.x carries the strength. The curve stays below 2/3: a glow of 2 becomes 0.5.
constexpr std::string_view Add = R"(void main() {
    vec3 glow = texture(from, uv).rgb * way.x;
    result = vec4(glow / (1.0 + glow * 1.5), 0.0);
})";

std::unique_ptr<ShaderProgram> Compile(std::string_view main) {
    return ShaderProgram::Compile(std::string(Corners), std::string(Head).append(main), {}, "glow");
}

// Covers the pixels that the painter has begun with.
void Cover(const ShaderProgram& program, TargetPicture& from, Vector2 way) {
    for (const GLenum test : {GL_DEPTH_TEST, GL_STENCIL_TEST, GL_CULL_FACE}) glDisable(test);
    glUseProgram(program.Name);
    glUniform2f(glGetUniformLocation(program.Name, "way"), way.x, way.y);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, from.DeviceTexture());
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    from.Sampling = -1; // the painter has to set its own again
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void Replace(TargetPicture& to, const ShaderProgram& program, TargetPicture& from, Vector2 texels) {
    const float width = float(to.Width), height = float(to.Height);
    Painter::Get().Begin(to, {0, 0, width, height});
    glDisable(GL_BLEND);
    Cover(program, from, {texels.x / width, texels.y / height});
}

} // namespace

CameraGlow::CameraGlow() = default;
CameraGlow::~CameraGlow() = default;

bool CameraGlow::Prepare(const TargetPicture& target) {
    // Programs are lost with their device. Life starts at 1 and _life at 0, so the first call
    // compiles too.
    if (std::exchange(_life, Device::Life()) != Device::Life()) {
        _pick = Compile(Pick);
        _blur = Compile(Blur);
        _add = Compile(Add);
    }
    // Keeps the target's aspect: 1920 x 1080 gives a width of 320.
    const int32_t width = std::max(SmallHeight * target.Width / target.Height, 1);
    for (Ref<TargetPicture>& small : _small) {
        if (!small || small->Width != width) small = New<TargetPicture>();
        small->Width = width;
        small->Height = SmallHeight;
        if (!small->Create()) return false;
    }
    return _pick && _blur && _add;
}

void CameraGlow::Paint(TargetPicture& target, const Rect& pixels) {
    if (!IsAllowed || !IsActiveAndEnabled() || !Prepare(target)) return;
    target.Finish();
    Replace(*_small[0], *_pick, target, {0.33f, 0.33f});
    // Each round blurs across and then down, and so ends in _small[0], which the last step reads.
    for (const float reach : {1.0f, 1.3f}) {
        Replace(*_small[1], *_blur, *_small[0], {reach, 0});
        Replace(*_small[0], *_blur, *_small[1], {0, reach});
    }
    Painter::Get().Begin(target, pixels);
    glEnable(GL_BLEND);
    // Gives glow + target * (1 - glow), which does not pass 1: 0.5 over 0.8 gives 0.9.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    Cover(*_add, *_small[0], {Strength, 0});
}

BOOST_DESCRIBE_STRUCT(CameraGlow, (Component), (Strength))
static const Registered<CameraGlow> registered;

} // namespace orvanta
