/*
 * Starts a landing effect and its sound at a given position without waiting for the effect to
 * load. One description names both, and MakeFallbackDeployVfx uses the default one.
 */
#include "views/battle/IDeployEffectUserHelper.h"

#include "render/pools/MasterAudioHelper.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

IDeployEffectUserHelper::DeployVfxDesc IDeployEffectUserHelper::GetDefaultDeployVfxDesc() {
    return {std::string(DEFAULT_DEPLOY_VFX_NAME), std::string(DEFAULT_DEPLOY_VFX_SOUND_NAME), /*playSoundAsUI=*/false};
}

void IDeployEffectUserHelper::MakeDeployVFX(const Vector3& in_deployPosition, const DeployVfxDesc& in_desc,
                                            CancellationToken in_token) {
    VfxInstantiateProperties effect;
    effect.Name = in_desc.vfxName;
    effect.UseParentLayer = false;
    effect.Offset = {in_deployPosition};
    // An empty effect name skips only the effect; the sound may still play.
    if (!effect.Name.empty()) VfxInstantiateHelper::CreateVFXAsync(effect, std::move(in_token)).Forget();
    if (in_desc.soundName.empty()) return;
    // A sound played as part of the interface ignores the landing position; the other kind is
    // heard from there.
    if (in_desc.playSoundAsUI)
        MasterAudioHelper::Play2DSound(in_desc.soundName);
    else
        MasterAudioHelper::Play3DSound(in_desc.soundName, in_deployPosition);
}

void IDeployEffectUserHelper::MakeFallbackDeployVfx(const Vector3& in_deployPosition, CancellationToken in_token) {
    MakeDeployVFX(in_deployPosition, GetDefaultDeployVfxDesc(), std::move(in_token));
}

} // namespace orvanta
