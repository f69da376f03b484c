/*
 * Looks up the ids of the listed shader properties once and switches highlight modes on materials.
 * The mode setters look their property up by name, so they do not depend on InitPropertyID.
 */
#include "core/scene/ShaderPropertyIDHolder.h"

#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {

// Filled at compile time, so start-up code in other places can't run before the -1 is there.
constinit std::array<int32_t, ShaderPropertyIDHolder::names.size()> ShaderPropertyIDHolder::ids = [] {
    std::array<int32_t, names.size()> none{};
    none.fill(-1);
    return none;
}();

void ShaderPropertyIDHolder::InitPropertyID() {
    std::ranges::transform(names, ids.begin(), &Shader::PropertyId);
}

static void SetKeyword(Material& material, std::string_view keyword, bool on) {
    if (on) {
        material.EnableKeyword(keyword);
    } else {
        material.DisableKeyword(keyword);
    }
}

void ShaderPropertyIDHolder::SetHighlightModeToMaterial(Material& material, MaterialHighlightMode mode) {
    if (mode < MaterialHighlightMode::NONE || mode > MaterialHighlightMode::ADD) {
        return;
    }
    // All three are set, so the former mode's keyword goes off. LERP leaves only _HIGHLIGHT_LERP
    // on and writes 1 to the property.
    SetKeyword(material, "_HIGHLIGHT_NONE", mode == MaterialHighlightMode::NONE);
    SetKeyword(material, "_HIGHLIGHT_LERP", mode == MaterialHighlightMode::LERP);
    SetKeyword(material, "_HIGHLIGHT_ADD", mode == MaterialHighlightMode::ADD);
    material.SetFloat(Shader::PropertyId("_HIGHLIGHT"), static_cast<float>(mode));
}

void ShaderPropertyIDHolder::SetRimHighlightModeToMaterial(Material& material, MaterialRimHighlightMode mode) {
    if (mode != MaterialRimHighlightMode::NONE && mode != MaterialRimHighlightMode::ON) {
        return;
    }
    SetKeyword(material, "USE_RIM_COLOR_ON", mode == MaterialRimHighlightMode::ON);
    material.SetFloat(Shader::PropertyId("USE_RIM_COLOR"), static_cast<float>(mode));
}

} // namespace orvanta
