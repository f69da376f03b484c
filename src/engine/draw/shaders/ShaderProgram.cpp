/*
 * Turns the texts of a shader into linked OpenGL ES programs and keeps them for as long as the
 * device lives. A request picks a slot by level, keyword choice and shadow; an untried slot has
 * its two stages compiled and linked, then its blocks, texture units and value locations are
 * settled once, so that drawing need not look up names. Failures are logged and leave an empty
 * slot. Both the slots and the programs remember the device's life, because names from an earlier
 * one mean nothing in the next.
 */
#include "engine/draw/shaders/ShaderProgram.h"

#include "engine/base/Log.h"
#include "engine/draw/Device.h"
#include "engine/scene/QualitySettings.h"

#include <GLES3/gl3.h>

namespace orvanta {

ShaderCode::ShaderCode() = default;
ShaderCode::~ShaderCode() = default;

// The caller has to pass a level and variant within range, as neither is checked. The program
// stays owned by this object, and the pointer dies when a later call finds a new device life.
ShaderProgram* ShaderCode::Program(int32_t level, int32_t variant, bool isShadowed) {
    if (_deviceLife != Device::Life()) {
        const size_t count = Levels.size() * VariantCount() * 2;
        _programs.clear();
        _programs.resize(count);
        _isTried.assign(count, false);
        _deviceLife = Device::Life();
    }
    // A level that never asks for shadows shares the unshadowed slot, so it is not compiled twice.
    isShadowed = isShadowed && AsksForShadows(level);
    // With 3 variants, level 1, variant 2 and shadow give (1 * 3 + 2) * 2 + 1 = 11, the last of
    // the 12 slots of two levels.
    const size_t place = (level * VariantCount() + variant) * 2 + isShadowed;
    if (!_isTried[place]) {
        // Set before compiling, so that a failure is neither repeated nor logged at each draw.
        _isTried[place] = true;
        _programs[place] = ShaderProgram::Compile(VertexText(level, variant, isShadowed),
                                                  FragmentText(level, variant, isShadowed), Properties, Name);
    }
    return _programs[place].get();
}

// Compiles only the kind that the present quality asks for; the other kind still waits for its
// first request.
void ShaderCode::CompileAll(int32_t level) {
    const bool isShadowed = QualitySettings::Shadows != ShadowMode::Disabled;
    for (int32_t variant = 0; variant < VariantCount(); ++variant) Program(level, variant, isShadowed);
}

// Gives 0 on failure, after logging the driver's reason.
static uint32_t CompileStage(GLenum stage, const std::string& text, std::string_view name) {
    const uint32_t shader = glCreateShader(stage);
    const char* start = text.data();
    const GLint length = static_cast<GLint>(text.size());
    glShaderSource(shader, 1, &start, &length);
    glCompileShader(shader);
    GLint succeeded = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &succeeded);
    if (succeeded) return shader;
    char reason[2048] = {};
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    Log::Write(LogKind::Error, nullptr, "Shader {0}, {1} stage: {2}", name,
               stage == GL_VERTEX_SHADER ? "vertex" : "fragment", std::string_view(reason));
    glDeleteShader(shader);
    return 0;
}

static uint32_t LinkProgram(uint32_t vertex, uint32_t fragment, std::string_view name) {
    const uint32_t program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    GLint succeeded = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &succeeded);
    if (succeeded) return program;
    char reason[2048] = {};
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    Log::Write(LogKind::Error, nullptr, "Shader {0} does not link: {1}", name, std::string_view(reason));
    glDeleteProgram(program);
    return 0;
}

// Bound by name after linking, since GLSL ES 3.00 cannot state a block's binding in its text. A
// block that the program lacks is skipped.
static void BindBlock(uint32_t program, const char* block, uint32_t place) {
    const uint32_t index = glGetUniformBlockIndex(program, block);
    if (index != GL_INVALID_INDEX) glUniformBlockBinding(program, index, place);
}

static void SetUnit(uint32_t program, const char* sampler, int32_t unit) {
    const int32_t location = glGetUniformLocation(program, sampler);
    if (location >= 0) glUniform1i(location, unit);
}

std::unique_ptr<ShaderProgram> ShaderProgram::Compile(const std::string& vertex, const std::string& fragment,
                                                      std::span<const ShaderProperty> properties,
                                                      std::string_view name) {
    if (!Device::IsOn()) return nullptr;
    // Both stages are compiled even if the first fails, so one run logs the complaints of both.
    const uint32_t vertexStage = CompileStage(GL_VERTEX_SHADER, vertex, name);
    const uint32_t fragmentStage = CompileStage(GL_FRAGMENT_SHADER, fragment, name);
    const uint32_t linked = vertexStage && fragmentStage ? LinkProgram(vertexStage, fragmentStage, name) : 0;
    // Once attached, a stage is only marked here and goes with its program. Deleting 0 does
    // nothing.
    glDeleteShader(vertexStage);
    glDeleteShader(fragmentStage);
    if (!linked) return nullptr;

    auto program = std::make_unique<ShaderProgram>();
    program->Name = linked;
    program->_life = Device::Life();
    program->ObjectToWorld = glGetUniformLocation(linked, "_ObjectToWorld");
    program->ObjectParams = glGetUniformLocation(linked, "_ObjectParams");
    program->ProbeColor = glGetUniformLocation(linked, "_ProbeColor");
    BindBlock(linked, "Frame", FrameBlockPlace);
    BindBlock(linked, "Lights", LightsBlockPlace);
    BindBlock(linked, "Bones", BonesBlockPlace);
    // glUniform1i writes to the program in use, so this has to come before the units are set.
    glUseProgram(linked);
    SetUnit(linked, "_ShadowPicture", ShadowUnit);
    SetUnit(linked, "_Reflection", ReflectionUnit);
    int32_t unit = 0;
    // Only textures that the code uses take a unit, counted from 0; they have to stay below
    // ReflectionUnit. An unused texture, a float and two used textures give the float -1 and the
    // textures 0 and 1.
    for (const ShaderProperty& property : properties) {
        const int32_t location = glGetUniformLocation(linked, property.Name.c_str());
        if (location < 0) continue;
        const bool isTexture = property.Kind == PropertyKind::Texture || property.Kind == PropertyKind::Cube;
        if (isTexture) glUniform1i(location, unit);
        program->Values.push_back({property.Id, property.Kind, location, isTexture ? unit++ : -1, property.Default});
    }
    return program;
}

ShaderProgram::~ShaderProgram() {
    // After a new device life the same number may belong to another program, which must not be
    // deleted.
    if (Name && Device::IsOn() && _life == Device::Life()) glDeleteProgram(Name);
}

} // namespace orvanta
