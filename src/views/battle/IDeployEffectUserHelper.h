#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"

namespace orvanta {

// Plays the effect and the sound of a unit that lands on the battlefield.
class IDeployEffectUserHelper {
public:
    struct DeployVfxDesc {
        std::string vfxName, soundName; // the sound may be empty
        bool playSoundAsUI = false;
    };
    static constexpr std::string_view DEFAULT_DEPLOY_VFX_NAME = "4000000.1";
    static constexpr std::string_view DEFAULT_DEPLOY_VFX_SOUND_NAME = "units.placed";

    static DeployVfxDesc GetDefaultDeployVfxDesc();
    static void MakeDeployVFX(const Vector3& in_deployPosition, const DeployVfxDesc& in_desc,
                              CancellationToken in_token);
    static void MakeFallbackDeployVfx(const Vector3& in_deployPosition, CancellationToken in_token);
};

} // namespace orvanta
