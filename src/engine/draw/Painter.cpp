/*
 * Carries out draw calls with OpenGL ES 3 and leaves out state changes that would repeat the last
 * ones. Begin selects the target and forgets what was set, SetFrame sends the frame and light
 * blocks, SetBones the rows of the skins, and Paint then draws call after call. Shadows have a way
 * of their own: BeginShadows, then BeginShadowMap and PaintShadow for each map, then EndShadows.
 * That pass changes device state without telling the remembered values, so Begin must come between
 * it and the next Paint. Device names belong to one life of the device and are made anew when it
 * changes.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/Device.h"
#include "engine/draw/Material.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/MeshBuffers.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shaders/ShaderProgram.h"

#include <GLES3/gl3.h>

namespace orvanta {

Painter& Painter::Get() {
    // Made with `new` and not deleted, so no destructor runs while the program ends.
    static Painter& painter = *new Painter;
    return painter;
}

// Names from an earlier life mean nothing to the present device, so they are forgotten here
// without a call to delete them. Whatever is made once for each life belongs in here.
void Painter::UseLife() {
    if (_life == Device::Life()) return;
    _life = Device::Life();
    _plainPictures.clear();
    _plainCubes.clear();
    _shadowPicture = _shadowTarget = 0;
    _shadowSize = _shadowMaps = 0;
    _shadowProgram.reset();
    uint32_t buffers[3];
    glGenBuffers(3, buffers);
    _frameBuffer = buffers[0];
    _lightBuffer = buffers[1];
    _boneBuffer = buffers[2];
    glBindBuffer(GL_UNIFORM_BUFFER, _boneBuffer);
    // Three rows of 16 bytes for each bone. The storage exists from the start because BindBones
    // binds a full block even for calls without bones.
    glBufferData(GL_UNIFORM_BUFFER, ShaderPrelude::MaximumBones * 3 * sizeof(Vector4), nullptr, GL_STREAM_DRAW);
    // Meshes without normals and colours read this.
    glVertexAttrib3f(1, 0, 1, 0);
    glVertexAttrib4f(3, 1, 1, 1, 1);
    int32_t alignment = 256;
    glGetIntegerv(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, &alignment);
    const int32_t size = sizeof(LightBlock);
    // Rounds up to the next multiple, as the offset of a bound range must be one: with an
    // alignment of 256, a block of 300 bytes takes 512.
    _lightStride = (size + alignment - 1) / alignment * alignment;
}

void Painter::Begin(const TargetPicture& target, const Rect& pixels) {
    UseLife();
    glBindFramebuffer(GL_FRAMEBUFFER, target.DrawFramebuffer());
    const int32_t x = Maths::ToInt(pixels.x), y = Maths::ToInt(pixels.y);
    const int32_t width = Maths::ToInt(pixels.width), height = Maths::ToInt(pixels.height);
    glViewport(x, y, width, height);
    // Limits drawing and also Clear to the given pixels, so the rest of the target keeps its
    // content.
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, width, height);
    _program = nullptr;
    _surface.reset();
    // No call has -1 for these, so the next one sets each of them again.
    _layer = _stencil = _firstBone = -1;
}

void Painter::Clear(const Color* color, bool depth) {
    // Clearing obeys the write masks, and the last surface may have switched some of them off.
    glColorMask(true, true, true, true);
    glDepthMask(true);
    glStencilMask(0xff);
    GLbitfield parts = depth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0;
    if (color) {
        glClearColor(color->r, color->g, color->b, color->a);
        parts |= GL_COLOR_BUFFER_BIT;
    }
    if (parts) glClear(parts);
    // The depth mask has just been changed behind the remembered surface, so the next call must
    // set it whole.
    _surface.reset();
}

void Painter::SetFrame(const FrameBlock& frame, std::span<const LightBlock> byLayer, const Texture* reflection) {
    // Paint picks the program's variant by this.
    _hasShadows = frame.ShadowParams.x > 0;
    glBindBuffer(GL_UNIFORM_BUFFER, _frameBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, ShaderProgram::FrameBlockPlace, _frameBuffer);
    // The blocks lie one stride apart, not side by side, so they are copied one at a time: layer 2
    // starts at twice the stride.
    _lights.resize(byLayer.size() * _lightStride);
    for (size_t i = 0; i < byLayer.size(); ++i)
        std::memcpy(&_lights[i * _lightStride], &byLayer[i], sizeof(LightBlock));
    glBindBuffer(GL_UNIFORM_BUFFER, _lightBuffer);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(_lights.size()), _lights.data(), GL_STREAM_DRAW);
    // Without this, SetLayer(0) would return early if layer 0 was the last one, and the range
    // would not be bound for the new frame.
    _layer = -1;
    SetLayer(0);
    BindTexture(ShaderProgram::ReflectionUnit, reflection, {0, 0, 0, 1}, true);
    // Later bindings go to the unit chosen here; BeginShadows, where it runs, picks the same one.
    glActiveTexture(GL_TEXTURE0 + ShaderProgram::ShadowUnit);
    // A shadow sampler needs a depth picture, even one that nobody reads.
    if (!_shadowPicture) BeginShadows(1, 1);
    glBindTexture(GL_TEXTURE_2D, _shadowPicture);
}

void Painter::SetLayer(int32_t layer) {
    // The layer must be among the blocks that SetFrame was given, as it is used as an offset
    // unchecked.
    if (_layer == layer) return;
    _layer = layer;
    glBindBufferRange(GL_UNIFORM_BUFFER, ShaderProgram::LightsBlockPlace, _lightBuffer,
                      static_cast<GLintptr>(layer) * _lightStride, sizeof(LightBlock));
}

// One block of 256 bones is bound for each skin, so the buffer goes on for a block behind the last one.
void Painter::SetBones(std::span<const Vector4> rows) {
    if (rows.empty()) return;
    const GLsizeiptr tail = ShaderPrelude::MaximumBones * 3 * sizeof(Vector4);
    const GLsizeiptr size = static_cast<GLsizeiptr>(rows.size_bytes());
    glBindBuffer(GL_UNIFORM_BUFFER, _boneBuffer);
    // Asks for new storage without content, then fills only the front. With 120 bones in use, a
    // skin that starts at bone 100 binds up to 356, and the tail takes the buffer to 376.
    glBufferData(GL_UNIFORM_BUFFER, size + tail, nullptr, GL_STREAM_DRAW);
    glBufferSubData(GL_UNIFORM_BUFFER, 0, size, rows.data());
}

// Calls without bones bind the first block, because the shader's block needs a buffer behind it
// even if nothing is read. The offset is 48 bytes for each bone and must suit the device's
// alignment: at 256 bytes, skins have to start at multiples of 16.
void Painter::BindBones(const DrawCall& call) {
    const int32_t first = call.BoneCount > 0 ? call.FirstBone : 0;
    if (_firstBone == first) return;
    _firstBone = first;
    glBindBufferRange(GL_UNIFORM_BUFFER, ShaderProgram::BonesBlockPlace, _boneBuffer,
                      static_cast<GLintptr>(first) * 3 * sizeof(Vector4),
                      ShaderPrelude::MaximumBones * 3 * sizeof(Vector4));
}

// The number may come from a material's float, so one outside the table counts as GL_ONE.
static GLenum BlendFactor(int32_t number) {
    static constexpr GLenum Factors[] = {GL_ZERO,
                                         GL_ONE,
                                         GL_DST_COLOR,
                                         GL_SRC_COLOR,
                                         GL_ONE_MINUS_DST_COLOR,
                                         GL_SRC_ALPHA,
                                         GL_ONE_MINUS_SRC_COLOR,
                                         GL_DST_ALPHA,
                                         GL_ONE_MINUS_DST_ALPHA,
                                         GL_SRC_ALPHA_SATURATE,
                                         GL_ONE_MINUS_SRC_ALPHA};
    return number >= 0 && number < static_cast<int32_t>(std::size(Factors)) ? Factors[number] : GL_ONE;
}

static GLenum DepthTest(int32_t number) { // 0 is off, as is 8
    static constexpr GLenum Tests[] = {GL_ALWAYS,  GL_NEVER,    GL_LESS,   GL_EQUAL, GL_LEQUAL,
                                       GL_GREATER, GL_NOTEQUAL, GL_GEQUAL, GL_ALWAYS};
    // Numbers outside the table fall back to the usual test.
    return number >= 0 && number < static_cast<int32_t>(std::size(Tests)) ? Tests[number] : GL_LEQUAL;
}

// Starts with the shader's surface, lets the material's values replace parts of it, and comes last
// to the queue: from Transparent on, nothing writes depth, whatever was set before.
static SurfaceState SurfaceOf(const Material& look, SurfaceState surface, int32_t queue) {
    // The ids are looked up once, at the first call.
    static const int32_t source = Shader::PropertyId("_SrcBlend"), target = Shader::PropertyId("_DstBlend");
    static const int32_t depth = Shader::PropertyId("_ZTestMode"), cull = Shader::PropertyId("_CullMode");
    const ShaderValues& values = look.Values();
    if (const float* value = values.FindFloat(source)) surface.SourceBlend = Maths::ToInt(*value);
    if (const float* value = values.FindFloat(target)) surface.TargetBlend = Maths::ToInt(*value);
    if (const float* value = values.FindFloat(depth)) surface.DepthTest = Maths::ToInt(*value);
    if (const float* value = values.FindFloat(cull)) surface.Cull = Maths::ToInt(*value);
    if (queue >= RenderQueue::Transparent) surface.WritesDepth = false;
    return surface;
}

void Painter::SetSurface(const Material& look, const SurfaceState& own, int32_t queue, bool mirrors) {
    const SurfaceState surface = SurfaceOf(look, own, queue);
    // Mirroring is compared too, since two calls with the same surface can still need opposite
    // front faces.
    if (_surface == surface && _mirrors == mirrors) return;
    _surface = surface;
    _mirrors = mirrors;
    // One and zero simply replace what is there, so blending can be off. Otherwise factor 5 gets a
    // separate rule for alpha: drawing 0.5 over 0.5 with target factor 10 gives 0.5 + 0.5 * 0.5 =
    // 0.75, where the colour's factors would give only 0.5.
    const bool isOpaque = surface.SourceBlend == 1 && surface.TargetBlend == 0;
    (isOpaque ? glDisable : glEnable)(GL_BLEND);
    // A picture's alpha grows with what is drawn into it, so that it can be shown over something else.
    glBlendFuncSeparate(BlendFactor(surface.SourceBlend), BlendFactor(surface.TargetBlend),
                        surface.SourceBlend == 5 ? GL_ONE : BlendFactor(surface.SourceBlend),
                        BlendFactor(surface.TargetBlend));
    // Stays on even for a test that lets everything pass, as switching it off would also stop
    // depth from being written.
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(DepthTest(surface.DepthTest));
    glDepthMask(surface.WritesDepth);
    (surface.Cull == 0 ? glDisable : glEnable)(GL_CULL_FACE);
    glCullFace(surface.Cull == 1 ? GL_FRONT : GL_BACK);
    // Triangles run clockwise as seen from the front. A mirroring placement turns them round on
    // the screen, so the front is declared the other way and culling still removes the back.
    glFrontFace(mirrors ? GL_CCW : GL_CW);
}

// A picture mask of level n writes n where n - 1 stands; what it masks is drawn where n stands. A new outermost mask
// begins with a clean slate.
void Painter::SetStencil(const DrawCall& call) {
    // Both numbers in one, to compare them at once: test 1 and write 2 give 258. They stay
    // distinct while the level written is below 256.
    const int32_t wanted = call.StencilTest * 256 + call.StencilWrite;
    // The clearing comes before the early return, because two outermost masks in a row have the
    // same numbers and the second still needs an empty stencil.
    const bool isNewMask = call.StencilTest == 0 && call.StencilWrite > 0;
    if (isNewMask) {
        glStencilMask(0xff);
        glClear(GL_STENCIL_BUFFER_BIT);
    }
    if (_stencil == wanted) return;
    _stencil = wanted;
    if (wanted == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilMask(0xff);
    // Level 2 tests 1 and writes 2, so it counts up where the first mask stands. Test 2 with write
    // 1 counts down and takes the inner mask away again. Without a level to write, the stencil is
    // only tested.
    GLenum change = GL_KEEP;
    if (isNewMask)
        change = GL_REPLACE;
    else if (call.StencilWrite > 0)
        change = call.StencilWrite > call.StencilTest ? GL_INCR : GL_DECR;
    glStencilFunc(isNewMask ? GL_ALWAYS : GL_EQUAL, isNewMask ? call.StencilWrite : call.StencilTest, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, change);
}

// One pixel for each colour and kind, made at first need and kept for the life of the device. A
// texture found in the list is returned without being bound.
uint32_t Painter::PlainTexture(const Vector4& color, bool isCube) {
    auto& known = isCube ? _plainCubes : _plainPictures;
    for (const auto& [value, texture] : known)
        if (value == color) return texture;
    const Color32 pixel = ToColor32({color.x, color.y, color.z, color.w});
    uint32_t texture = 0;
    glGenTextures(1, &texture);
    const GLenum target = isCube ? GL_TEXTURE_CUBE_MAP : GL_TEXTURE_2D;
    glBindTexture(target, texture);
    for (int side = 0; side < (isCube ? 6 : 1); ++side)
        glTexImage2D(isCube ? GL_TEXTURE_CUBE_MAP_POSITIVE_X + side : GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, &pixel);
    // The filter set by default asks for mipmaps, and without them the texture would count as
    // incomplete.
    glTexParameteri(target, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    known.emplace_back(color, texture);
    return texture;
}

static void SetSampling(const Texture& texture, PictureData& picture, GLenum target) {
    const bool repeats = texture.Wrap() == TextureWrap::Repeat, isSmooth = texture.Filter() == TextureFilter::Bilinear;
    // One bit for each choice: repeating, smooth and without mipmaps is 1 + 2 = 3. The device
    // keeps these settings with the texture, so the number is remembered in the picture and the
    // calls are left out while it stays the same. The texture must be bound already.
    const int32_t sampling = repeats + isSmooth * 2 + picture.HasMipmaps() * 4;
    if (std::exchange(picture.Sampling, sampling) == sampling) return;
    const GLint wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE, near = isSmooth ? GL_LINEAR : GL_NEAREST;
    const GLint far = isSmooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST;
    glTexParameteri(target, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(target, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(target, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(target, GL_TEXTURE_MIN_FILTER, picture.HasMipmaps() ? far : near);
}

void Painter::BindTexture(int32_t unit, const Texture* texture, const Vector4& plain, bool isCube) {
    // This comes first, as what is sent to the device is bound on the way.
    glActiveTexture(GL_TEXTURE0 + unit);
    // Null stands for no texture or nothing to show. It leads to the plain colour, as does a
    // picture without a device texture, though that one gets zeros.
    PictureData* picture = texture ? texture->Shown() : nullptr;
    uint32_t name = picture ? picture->DeviceTexture() : 0;
    const bool isPlain = name == 0;
    // A picture whose pixels are lost shows nothing.
    if (isPlain) name = PlainTexture(picture ? Vector4{} : plain, isCube);
    const GLenum target = isCube ? GL_TEXTURE_CUBE_MAP : GL_TEXTURE_2D;
    // Needed in each case, since a plain texture from the list has not been bound.
    glBindTexture(target, name);
    if (!isPlain) SetSampling(*texture, *picture, target);
}

template <class T>
static const T* FindValue(const DrawCall& call, int32_t id, const T* (ShaderValues::*find)(int32_t) const) {
    // The first block that has the value wins, then the material. Null means that neither has it,
    // and the caller takes the shader's default.
    for (const PropertyBlock* block : call.Values)
        if (const T* value = block ? (block->Values().*find)(id) : nullptr) return value;
    return (call.Look->Values().*find)(id);
}

void Painter::SetValues(ShaderProgram& program, const DrawCall& call) {
    const bool hasOwn = std::ranges::any_of(call.Values, [](const PropertyBlock* block) { return block != nullptr; });
    // A program keeps its numbers while others are in use. They can stay if they last came from
    // the same material at the same revision and no block of the call's own interferes.
    const bool isSame = !hasOwn && program.LastLook == call.Look && program.LastRevision == call.Look->Revision();
    // Values from such blocks are still in the program afterwards, so no material may count as its
    // last one.
    program.LastLook = hasOwn ? nullptr : call.Look;
    program.LastRevision = call.Look->Revision();
    for (const ShaderProgram::Value& value : program.Values) {
        // Textures are bound for each call even when the material is the same: the units are
        // shared, and another program may have used them in between.
        if (value.Kind == PropertyKind::Texture || value.Kind == PropertyKind::Cube) {
            const Handle<Texture>* texture = FindValue(call, value.Id, &ShaderValues::FindTexture);
            BindTexture(value.Unit, texture ? texture->Get() : nullptr, value.Default,
                        value.Kind == PropertyKind::Cube);
        } else if (isSame) {
            continue;
        } else if (value.Kind == PropertyKind::Float) {
            const float* number = FindValue(call, value.Id, &ShaderValues::FindFloat);
            glUniform1f(value.Location, number ? *number : value.Default.x);
        } else {
            const Vector4* vector = FindValue(call, value.Id, &ShaderValues::FindVector);
            glUniform4fv(value.Location, 1, vector ? &vector->x : &value.Default.x);
        }
    }
}

void Painter::SetObject(const ShaderProgram& program, const DrawCall& call) {
    // A negative location means that the program has no such uniform.
    if (program.ObjectToWorld >= 0) glUniformMatrix4fv(program.ObjectToWorld, 1, false, call.Placement.m);
    // The flags arrive as 0 or 1. Zero bones per vertex stands for a call without a skin.
    if (program.ObjectParams >= 0)
        glUniform4f(program.ObjectParams, call.ReceivesShadows, call.Reflects,
                    call.BoneCount > 0 ? call.Geometry->Buffers().BonesPerVertex() : 0, 0);
    if (program.ProbeColor >= 0) glUniform4fv(program.ProbeColor, 1, &call.ProbeColor.x);
    BindBones(call);
}

// Draws nothing if the shader, its levels, the buffers or the program are not there.
void Painter::Paint(const DrawCall& call) {
    const Handle<Shader> shader = call.Look->GetShader();
    if (!shader || shader->Code().Levels.empty()) return;
    const MeshBuffers& buffers = call.Geometry->Buffers();
    if (!buffers.IsReady()) return;
    ShaderCode& code = shader->Code();
    ShaderProgram* program = code.Program(code.LevelFor(shader->MaximumLod()), code.VariantOf(call.Look->Keywords()),
                                          _hasShadows && call.ReceivesShadows);
    if (!program) return;
    // The program must be in use before SetValues and SetObject, because uniforms go to the
    // current one.
    if (_program != program) {
        _program = program;
        glUseProgram(program->Name);
    }
    SetLayer(call.Layer);
    SetValues(*program, call);
    SetObject(*program, call);
    SetSurface(*call.Look, code.Surface, call.Queue, Matrices::Mirrors(call.Placement));
    SetStencil(call);
    buffers.Draw(call.SubMesh);
}

void Painter::BeginShadows(int32_t size, int32_t maps) {
    UseLife();
    // Compiled once in a life. If that fails the pointer stays empty, the shadow pass draws
    // nothing, and the next call tries again.
    if (!_shadowProgram) {
        const std::string version = "#version 300 es\n";
        const std::string both(ShaderPrelude::Both);
        // What lies before the light's box still throws its shadow: it is pressed onto the box's front.
        _shadowProgram = ShaderProgram::Compile(
            version + both + std::string(ShaderPrelude::Vertex) +
                "uniform mat4 _Shadow;\nvoid main() { gl_Position = _Shadow * vec4(WorldPosition(), 1.0);"
                " gl_Position.z = max(gl_Position.z, -gl_Position.w); }",
            version + "precision highp float;\nvoid main() {}", {}, "shadows");
        if (_shadowProgram) _shadowMatrix = glGetUniformLocation(_shadowProgram->Name, "_Shadow");
    }
    // The picture is kept until the size or the number of maps changes.
    if (_shadowSize != size || _shadowMaps != maps) {
        _shadowSize = size;
        _shadowMaps = maps;
        glDeleteTextures(1, &_shadowPicture);
        if (!_shadowTarget) glGenFramebuffers(1, &_shadowTarget);
        glGenTextures(1, &_shadowPicture);
        glActiveTexture(GL_TEXTURE0 + ShaderProgram::ShadowUnit);
        glBindTexture(GL_TEXTURE_2D, _shadowPicture);
        // All maps share one picture: one fills it, two lie side by side, three or four make a
        // square of two by two. With size 1024, three maps need 2048 by 2048.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size * (maps > 1 ? 2 : 1), size * (maps > 2 ? 2 : 1), 0,
                     GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
        for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        // Lets the shader's shadow sampler compare depths itself and return how much passes, not
        // the depth.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    }
}

void Painter::BeginShadowMap(int32_t map, const Matrix4& viewProjection) {
    glBindFramebuffer(GL_FRAMEBUFFER, _shadowTarget);
    // Attached each time, as BeginShadows may have replaced the picture.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _shadowPicture, 0);
    // Map 1 lies to the right of map 0, and map 2 starts the second row: map 3 is at (size, size).
    const int32_t x = map % 2 * _shadowSize, y = map / 2 * _shadowSize;
    glViewport(x, y, _shadowSize, _shadowSize);
    glEnable(GL_SCISSOR_TEST);
    // The clearing below is held to this tile too, so the maps drawn before it survive.
    glScissor(x, y, _shadowSize, _shadowSize);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_BLEND);
    // Both sides of a triangle throw a shadow, so mirrored placements need no care here.
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the stored depth a little away from the light, so that lit surfaces do not shade
    // themselves.
    glPolygonOffset(2, 4);
    // By now the tile is cleared, so without a program it holds no shadow rather than old ones.
    if (!_shadowProgram) return;
    glUseProgram(_shadowProgram->Name);
    glUniformMatrix4fv(_shadowMatrix, 1, false, viewProjection.m);
}

// Relies on BeginShadowMap having put the shadow program in use. Materials play no part: only the
// placement and the bones are sent.
void Painter::PaintShadow(const DrawCall& call) {
    const MeshBuffers& buffers = call.Geometry->Buffers();
    if (!buffers.IsReady() || !_shadowProgram) return;
    SetObject(*_shadowProgram, call);
    buffers.Draw(call.SubMesh);
}

void Painter::EndShadows() {
    // SetSurface does not touch this offset, so left on it would shift the depth of everything
    // painted afterwards.
    glDisable(GL_POLYGON_OFFSET_FILL);
}

} // namespace orvanta
