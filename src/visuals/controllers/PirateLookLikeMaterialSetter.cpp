/*
 * Darkens chosen renderers by putting an overlay shader and a dark colour on their own materials,
 * and gives the former look back when it is turned off.
 */
#include "visuals/controllers/PirateLookLikeMaterialSetter.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<PirateLookLikeMaterialSetter> registered;

PirateLookLikeMaterialSetter::~PirateLookLikeMaterialSetter() = default;

void PirateLookLikeMaterialSetter::SetPirateLook(SceneObject* object) {
    if (auto* setter = object ? object->GetComponent<PirateLookLikeMaterialSetter>() : nullptr)
        setter->SetPirateLook(true);
}

void PirateLookLikeMaterialSetter::SetPirateLook(bool enable) {
    // The flag takes the new value at once. A repeated enable stops here; otherwise it would
    // record the dark look as the normal one.
    if (std::exchange(_pirateLookLikeEnable, enable) == enable) return;
    // The exchange empties the list before it is filled anew.
    for (const auto& [own, shader, color] : std::exchange(_normalLooks, {})) {
        // The material may have gone since it was recorded.
        if (!own) continue;
        own->SetShader(shader);
        own->SetMainColor(color);
    }
    Shader* overlay = enable ? Shader::Find(OVERLAY_SHADER_NAME) : nullptr;
    if (!overlay) return;
    for (const Handle<Renderer>& renderer : RenderArrayToChangeMaterial) {
        const Handle<Material> own = renderer ? renderer->OwnMaterial() : Handle<Material>();
        if (!own) continue;
        // The former look has to be recorded before the next two lines replace it.
        _normalLooks.push_back({own, own->GetShader(), own->MainColor()});
        own->SetShader(overlay);
        own->SetMainColor(PIRATE_DARK_COLOR);
    }
}

} // namespace orvanta
