/*
 * Advances an offset on each frame, wraps it once it passes 1 and hands it to the renderer in a
 * property block, so no material is written to.
 */
#include "render/managers/LendBridgePlainRender.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<LendBridgePlainRender> registered;

LendBridgePlainRender::LendBridgePlainRender() = default;
LendBridgePlainRender::~LendBridgePlainRender() = default;

void LendBridgePlainRender::OnFrame() {
    if (!m_MPB) {
        m_renderer = GetComponent<Renderer>();
        m_MPB = New<PropertyBlock>();
    }
    float& offset = m_currentNoiseMapAnimationOffsetValue;
    offset += (m_pureGUIDeltaTimeSource ? Time::UnscaledDelta() : Time::Delta()) * NoiseMapAnimationOffsetSpeed;
    // Only the fraction is kept, even after a long frame: 2.25 becomes 0.25. Exactly 1 is left as
    // it is.
    if (offset > 1) offset -= std::floor(offset);
    m_MPB->SetFloat(ShaderPropertyIDHolder::NoiseMapAnimationOffset(), offset);
    if (m_renderer) m_renderer->SetPropertyBlock(m_MPB.get());
}

} // namespace orvanta
