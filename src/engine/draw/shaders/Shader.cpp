#include "engine/draw/shaders/Shader.h"

#include "engine/draw/DrawSystem.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/scene/Resources.h"

namespace orvanta {

Shader::Shader() : _code(std::make_unique<ShaderCode>()) {}
Shader::~Shader() = default;

int32_t Shader::PropertyId(std::string_view name) {
    // They are made at the first use, which may be in another file's static initialiser.
    struct Names {
        std::deque<std::string> Texts;
        std::unordered_map<std::string_view, int32_t> Ids;
    };
    static Names names;
    const auto known = names.Ids.find(name);
    if (known != names.Ids.end()) return known->second;
    const int32_t id = static_cast<int32_t>(names.Texts.size());
    names.Ids.emplace(names.Texts.emplace_back(name), id);
    return id;
}

Shader* Shader::Find(std::string_view name) {
    return Resources::Load<Shader>(name);
}

Vector4 Shader::GlobalVector(std::string_view name) {
    // How the custom reflection's brightness is coded; set together with its cube map.
    if (name == "_CustomReflectionCubemap_HDR" && RenderSettings::Current().ReflectionCubemap) return {1, 1, 0, 0};
    return {};
}

bool Shader::HasProperty(int32_t id) const {
    return _code->Find(id) != nullptr;
}

void Shader::Use(std::unique_ptr<ShaderCode> code) {
    _code = std::move(code);
    if (DrawSystem::IsDeviceOn()) _code->CompileAll(_code->LevelFor(_maximumLod));
}

int32_t Shader::MaximumLod() const {
    return _maximumLod;
}

void Shader::SetMaximumLod(int32_t lod) {
    _maximumLod = lod;
}

} // namespace orvanta
