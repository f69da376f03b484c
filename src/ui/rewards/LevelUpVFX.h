#pragma once

#include "engine/draw/Lighting.h"
#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class DisplayNumberDigits;
class ZoText;

class LevelUpVFX : public GuiVfxEffectBase { // It shows the player's old and new level until a tap, in its own light.
public:
    ~LevelUpVFX() override;
    Handle<ZoText> TopLabel, BottomLabel;
    Handle<DisplayNumberDigits> NumberPreviousLevel, NumberNewLevel;
    Handle<Material> Skybox; // Without one, the scene keeps all of its own light.
    orvanta::AmbientMode AmbientMode{};
    orvanta::ReflectionMode ReflectionMode{};
    Handle<Cubemap> CustomReflectionCubemap;
    float AmbientIntensity = 1, ReflectionIntensity = 0;

    void OnTriggerTapped() { Stop(); }

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    void SwapLighting();

    Ref<GuiVfxEffectController::ParametersNewLevel> _effectParams;
    bool _isLightingSwapped = false;
    BOOST_DESCRIBE_CLASS(LevelUpVFX, (GuiVfxEffectBase),
                         (TopLabel, BottomLabel, NumberPreviousLevel, NumberNewLevel, Skybox, AmbientMode,
                          ReflectionMode, CustomReflectionCubemap, AmbientIntensity, ReflectionIntensity,
                          OnTriggerTapped),
                         (), ())
};

} // namespace orvanta
