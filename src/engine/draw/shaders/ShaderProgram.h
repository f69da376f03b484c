// One compiled choice of keywords of one level of a shader.
#pragma once

#include "engine/draw/shaders/ShaderCode.h"

namespace orvanta {

class ShaderProgram {
public:
    struct Value { // one declared value that the code really uses
        int32_t Id;
        PropertyKind Kind;
        int32_t Location;
        int32_t Unit; // of textures
        Vector4 Default;
    };

    ~ShaderProgram();
    // None, with the compiler's complaint logged, when it does not compile.
    static std::unique_ptr<ShaderProgram> Compile(const std::string& vertex, const std::string& fragment,
                                                  std::span<const ShaderProperty> properties, std::string_view name);

    static constexpr int32_t ShadowUnit = 15, ReflectionUnit = 14;
    enum Block : uint32_t { FrameBlockPlace, LightsBlockPlace, BonesBlockPlace };

    uint32_t Name = 0;
    int32_t ObjectToWorld = -1, ObjectParams = -1, ProbeColor = -1;
    std::vector<Value> Values;
    // What was last sent, so that equal draws in a row send nothing twice.
    const Material* LastLook = nullptr;
    uint32_t LastRevision = 0;

private:
    uint32_t _life = 0;
};

} // namespace orvanta
