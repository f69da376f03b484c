/*
 * Plays the landing of capsules at their planned moments in a battle. AddDeployData fills a list,
 * and RunDeployCapsuleJob starts a routine that waits for the battle to begin and then launches
 * one task per capsule. These tasks share the token of one slot, so a new run or Clear ends those
 * of the earlier run. A new run keeps the planned list; Clear empties it.
 */
#include "features/deploy/CapsuleDeployHelper.h"

#include "app/root/AppViews.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/input/Input.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/perks/DropPodAnimationSwitch.h"

namespace orvanta {

namespace {

std::vector<CapsuleDeployData> planned;
RunSlot show;
bool isAiming = false;

// False once the battle has gone, or its capsules are no longer wanted.
Task<bool> BattleTime(int64_t milliseconds, CancellationToken token) {
    while (!token.IsCancelled()) {
        // Fetched anew each frame, as the view may go away during the wait.
        const BattleMapView* battle = Holder::AppViews->BattleMapView();
        if (!battle) co_return false;
        // For a battle started at 50000 and an offset of 3000, this holds from server time 53000
        // on.
        if (battle->BattleBegan() && Holder::SyncQueue->ServerTime() >= battle->BattleStartedTime() + milliseconds)
            co_return true;
        co_await Frame::Next(token).Quietly();
    }
    co_return false;
}

// Whoever has touched the screen since the battle began has a view of his own, and may be dropping a bomb right now.
Task<> NoteAim(CancellationToken token) {
    isAiming = false;
    const auto touches = [] { return !Input::Touches().empty() || Input::MouseButton(0); };
    // A cancelled wait gives true, so only a real touch sets the flag.
    if (!co_await Frame::Until(touches, token).Quietly()) isAiming = true;
}

Task<> ShowOneCapsuleDeploy(CapsuleDeployData capsule, std::string effectCode, CancellationToken token) {
    // If the delay is longer than the capsule's own time, the offset is negative and the capsule
    // is shown as soon as the battle has begun.
    if (!co_await BattleTime(capsule.DeployAtServerTime - ConfigConstants::campaign_defence_capsule_deploy_delay,
                             token))
        co_return;
    const Vector3 place = capsule.DeployPosition.ToVector3_XZ();
    if (!isAiming) Holder::TargetWatcher->SetTarget(place);
    const VfxInstantiateProperties effect{.Name = std::move(effectCode), .Offset = {{place}}};
    const Handle<SceneObject> model = co_await effect.CreateVFXAsync(token);
    const Handle<DropPodAnimationSwitch> pod = model ? model->GetComponent<DropPodAnimationSwitch>() : nullptr;
    if (!pod) co_return;
    pod->SetAnimationLanding();
    // The opening starts OpenDelay ahead of the deploy time. The pod is tested again because its
    // Handle does not keep it alive during the wait.
    if (co_await BattleTime(capsule.DeployAtServerTime - pod->OpenDelay, token) && pod) pod->StartOpenAnimation();
}

// What is planned until the battle begins is shown.
Task<> DeployCapsulesRoutine(std::string effectCode, CancellationToken token) {
    if (!co_await BattleTime(0, token)) co_return;
    // Comes before the capsules so that the flag left by an earlier run is reset before they read
    // it.
    NoteAim(token).Forget();
    // Each task gets its own copy of the capsule, so the list may be emptied while tasks still
    // run.
    for (const CapsuleDeployData& capsule : planned) ShowOneCapsuleDeploy(capsule, effectCode, token).Forget();
}

} // namespace

void CapsuleDeployHelper::AddDeployData(const CapsuleDeployData& data) {
    planned.push_back(data);
}

void CapsuleDeployHelper::RunDeployCapsuleJob(std::string_view effectCode) {
    const CancellationToken token = show.Restart();
    if (!planned.empty()) // They are loaded before the battle begins.
        Holder::ResourcesManager->CatalogPrewarmLabelsAsync({std::string(effectCode)}, MapState::Battle, token)
            .Forget();
    DeployCapsulesRoutine(std::string(effectCode) + GlobalConstants::DEPLOY_EFFECT_SUFFIX, token).Forget();
}

void CapsuleDeployHelper::Clear() {
    show.Cancel();
    planned.clear();
}

} // namespace orvanta
