/*
 * Plays the effects of a platform that lifts off or lands. The old setup takes its effects from
 * the controller's own fields, the new one from an asset, and both end in the same helper, which
 * loads the effects hidden and reveals them together. Lifting up and down share one slot, so
 * starting one cancels the other, and release cancels whichever is running.
 */
#include "visuals/buildings/BackplatePlatformViewController.h"

#include "engine/scene/DataAsset.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static Task<> ShowTogether(std::vector<VfxInstantiateProperties> effects, float delay, CancellationToken token) {
    // Shared, because the creation callbacks hold on to the list as well as this function.
    const auto hidden = std::make_shared<std::vector<Handle<SceneObject>>>();
    std::vector<Task<>> waits;
    for (const VfxInstantiateProperties& effect : effects)
        if (!effect.Name.empty())
            waits.push_back(effect.CreateVFXAsync(
                token, [hidden](Handle<SceneObject> made) { hidden->emplace_back(made)->SetActive(false); }));
    if (waits.empty()) co_return;
    // The delay runs beside the loading and is not added to it. With a delay of 0.8 s and 0.5 s of
    // loading, the effects appear after 0.8 s; with 1 s of loading, after 1 s.
    waits.push_back(WaitSeconds(delay, token));
    co_await WhenAll(std::move(waits)).Quietly();
    // Asked again after the wait, so that a lift that has been replaced does not reveal its
    // effects.
    if (!token.IsCancelled()) Switch(*hidden, true);
}

// Takes a copy, so the description in the shared asset keeps its own offset.
static VfxInstantiateProperties PlacedAt(VfxInstantiateProperties effect, const Vector3& point) {
    effect.Offset = {point};
    return effect;
}

void BackplatePlatformViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    _onLiftUpOrDown.Cancel();
}

Task<> BackplatePlatformViewController::OnLiftUpTask(Vector3 in_startPoint, CancellationToken in_token) {
    std::vector<VfxInstantiateProperties> effects;
    if (!IsNewSetup) {
        effects = {LiftUpSmokeVfxDesc, LiftUpDebrisVfxDesc, FlyLoopVfxDesc};
    } else if (PropHolder && LinkVfxTr) {
        if (PropHolder->LiftUpVfxDesc) effects.push_back(PlacedAt(PropHolder->LiftUpVfxDesc->Desc, in_startPoint));
        for (const VfxSettings& moving : {PropHolder->LiftUpLinkedVfxDesc, PropHolder->LoopVfxDesc})
            if (moving) effects.push_back(VfxOn(moving->Desc, LinkVfxTr, *this));
    }
    return ShowTogether(std::move(effects), 0, _onLiftUpOrDown.Restart({in_token}));
}

Task<> BackplatePlatformViewController::OnLiftDownTask(Vector3 in_destination, CancellationToken in_token) {
    // Restarted before the checks, so landing cancels the lift-up effects even if it has none of
    // its own to show.
    const CancellationToken token = _onLiftUpOrDown.Restart({in_token});
    if (!IsNewSetup)
        return ShowTogether({PlacedAt(LiftDownSmokeVfxDesc, in_destination)}, LiftDownSmokeVfxDelay, token);
    if (!PropHolder || !PropHolder->LiftDownVfxDesc || !LinkVfxTr) return Task<>::Done();
    return ShowTogether({PlacedAt(PropHolder->LiftDownVfxDesc->Desc, in_destination)}, PropHolder->LiftDownVfxDelay,
                        token);
}

static const AllRegistered<BackplatePlatformVcPropHolder, BackplatePlatformViewController> registered;

} // namespace orvanta
