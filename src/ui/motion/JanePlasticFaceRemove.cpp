/*
 * Gives one renderer an unlit look on an iPhone and leaves it alone elsewhere.
 */
#include "ui/motion/JanePlasticFaceRemove.h"

#include "core/settings/PlatformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<JanePlasticFaceRemove> registered;

JanePlasticFaceRemove::~JanePlasticFaceRemove() = default;

void JanePlasticFaceRemove::OnStart() {
    const Handle<Material> look = TargetRender ? TargetRender->SharedMaterial() : nullptr;
    if (!PlatformHelper::IPhonePlayer() || !look) return;
    // Other renderers may use the shared material too, so the shader is changed on a copy.
    m_cloneMaterial = look->Copy();
    m_cloneMaterial->SetShader(Shader::Find("ZOVR/Unlit/Main"));
    TargetRender->SetSharedMaterial(m_cloneMaterial);
}

void JanePlasticFaceRemove::OnRemoved() {
    // The copy belongs to this component, which therefore has to destroy it.
    DestroyObject(std::exchange(m_cloneMaterial, {}).Get());
}

} // namespace orvanta
