#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "views/base/UpgradeArrow.h"

namespace orvanta {

class ArrowParamHolder;

// Draws the arrows over all buildings that can be upgraded with two particle effects: one for arrows that are fully
// shown, one for those that fade. The code of an arrow is the object id of its building; unknown codes are ignored.
class UpgradeBubbles {
public:
    static constexpr std::string_view SOLID_VFX_NAME = "Other/UpgradeArrowSolidVfx";
    static constexpr std::string_view BLEND_VFX_NAME = "Other/UpgradeArrowBlendVfx";
    static constexpr float ArrowRotationSpeed = 15, ParticleYOffset = 0.25f;

    UpgradeBubbles();
    ~UpgradeBubbles();

    // The primary arrow is that of the building, the secondary one that of its modules.
    void RegisterUpgradeArrow(int32_t upgradeArrowCode, const Vector3& upgradeBubblePosition, bool primary);
    void UnregisterUpgradeArrow(int32_t arrowCode, bool primary);
    void UpdateBubblePosition(int32_t upgradeArrowCode, const Vector3& position);
    void FadeIn(int32_t upgradeArrowCode);
    void FadeOut(int32_t upgradeArrowCode);

    // A second call does nothing while the loop runs.
    Task<> StartUpdateParticleTask(CancellationToken in_updateParticleTaskCts);
    void Disable(); // the arrows stay registered
    void Dispose() { Disable(); }

private:
    Task<bool> CreateEffects(CancellationToken token);
    void DrawArrows();

    OrderedMap<int32_t, UpgradeArrow> _upgradeArrowDict;
    Ref<ArrowParamHolder> _solidHolder, _blendHolder;
    CancellationSource _updateParticleTaskCts;
};

} // namespace orvanta
