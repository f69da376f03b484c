#pragma once

#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class DisplayNumberDigits;
class ZoText;

class OrvantaPassNewLevel : public GuiVfxEffectBase { // It shows a new level of the pass, or a star for a new pass.
public:
    static constexpr float MaxAvailableTimeToHide = 1; // seconds
    ~OrvantaPassNewLevel() override;
    void OnCreate() override;

    Handle<DisplayNumberDigits> OrvantaPassLevelNumber;
    Handle<Transform> Star;
    Handle<ZoText> title, passName, description;

    void OnTriggerTapped() { Hide(); }
    void Hide();
    void OnHiddenHandler() { Stop(); } // The hide clip calls it at its end.

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;

    Ref<GuiVfxEffectController::ParametersOrvantaPassNewLevel> _effectParams;
    Vector3 _defaultNumberScale, _defaultStarScale;
    bool _isHiding = false;
    BOOST_DESCRIBE_CLASS(OrvantaPassNewLevel, (GuiVfxEffectBase),
                         (OrvantaPassLevelNumber, Star, title, passName, description, OnTriggerTapped, OnHiddenHandler),
                         (), ())
};

} // namespace orvanta
