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

    static int32_t PropertyId(std::string_view name);   // same number for the whole run, never -1; needs no device
    static Shader* Find(std::string_view name);         // none when the program has no such shader
    static Vector4 GlobalVector(std::string_view name); // zero when never set

    bool HasProperty(int32_t id) const;
    int32_t MaximumLod() const;
    void SetMaximumLod(int32_t lod); // 0 plain, 400 full; all users at once

    // For this folder: what the file says, and the programs made of it.
    ShaderCode& Code() const { return *_code; }
    void Use(std::unique_ptr<ShaderCode> code); // and compiles what may be asked for in the middle of a battle

private:
    std::unique_ptr<ShaderCode> _code;
    int32_t _maximumLod = 400;
};

} // namespace orvanta
