#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

class LendBridgePlainRender : public Component { // scrolls the noise map of its own renderer
public:
    LendBridgePlainRender();
    ~LendBridgePlainRender() override;
    void OnEnable() override { m_currentNoiseMapAnimationOffsetValue = 0; }
    void OnFrame() override;
    void SetUpdateTimerUsageSource(bool in_usePureGuiTimer) { m_pureGUIDeltaTimeSource = in_usePureGuiTimer; }

    float NoiseMapAnimationOffsetSpeed = 0.1f; // a second

private:
    Handle<Renderer> m_renderer;
    Ref<PropertyBlock> m_MPB;
    float m_currentNoiseMapAnimationOffsetValue = 0;
    bool m_pureGUIDeltaTimeSource = false; // true: goes on while the game is paused
    BOOST_DESCRIBE_CLASS(LendBridgePlainRender, (Component), (NoiseMapAnimationOffsetSpeed), (), ())
};

} // namespace orvanta
