/*
 * Shows a level-up with two labels and two numbers, and lends the scene the effect's own lighting
 * meanwhile. Accept keeps the record that Play reads, and ResetEffect puts the light back and lets
 * the record go. SwapLighting serves both ways, since a second swap undoes the first.
 */
#include "ui/rewards/LevelUpVFX.h"

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<LevelUpVFX> registered;

LevelUpVFX::~LevelUpVFX() = default;

bool LevelUpVFX::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersNewLevel>(parameters);
    return bool(_effectParams);
}

void LevelUpVFX::Play() {
    TopLabel->SetText(_effectParams->TopLabelText);
    BottomLabel->SetText(_effectParams->BottomLabelText);
    if (Skybox) SwapLighting();
    NumberPreviousLevel->SetNumber(_effectParams->PreviousLevel);
    NumberNewLevel->SetNumber(_effectParams->NewLevel);
    if (AnimatorIsOk()) Animator->SetTrigger("LevelUp");
}

void LevelUpVFX::ResetEffect() {
    // Goes by the flag and not by Skybox, which after the swap holds the scene's own skybox and
    // may be null.
    if (_isLightingSwapped) SwapLighting();
    _effectParams = nullptr;
}

// While the effect is shown, its fields keep the scene's values.
void LevelUpVFX::SwapLighting() {
    RenderSettings& scene = RenderSettings::Current();
    std::swap(scene.Skybox, Skybox);
    std::swap(scene.Ambient, AmbientMode);
    std::swap(scene.AmbientIntensity, AmbientIntensity);
    std::swap(scene.Reflection, ReflectionMode);
    std::swap(scene.ReflectionCubemap, CustomReflectionCubemap);
    std::swap(scene.ReflectionIntensity, ReflectionIntensity);
    _isLightingSwapped = !_isLightingSwapped;
}

} // namespace orvanta
