// How a surface is drawn: a file of content/shaders, with its values, keywords and levels of detail.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct ShaderCode;

class Shader final : public Object {
public:
    ~Shader() override;
    Shader();

    // Gives the same number for the whole run, never -1, and needs no device.
    static int32_t PropertyId(std::string_view name);
    // Gives none when the program has no such shader.
    static Shader* Find(std::string_view name);
    // Gives zero when it was never set.
    static Vector4 GlobalVector(std::string_view name);

    bool HasProperty(int32_t id) const;
    int32_t MaximumLod() const;
    // Takes 0 for plain to 400 for full, and concerns all users at once.
    void SetMaximumLod(int32_t lod);

    // For this folder: what the file says, and the programs made of it.
    ShaderCode& Code() const { return *_code; }
    // Also compiles what may be asked for in the middle of a battle.
    void Use(std::unique_ptr<ShaderCode> code);

private:
    std::unique_ptr<ShaderCode> _code;
    int32_t _maximumLod = 400;
};

} // namespace orvanta
