/*
 * Alternates a model's main animation with randomly picked ones, or repeats a forced one until it
 * is reset. PlayAnimations stores the main and forced indices and starts the first clip;
 * AnimationFinishedEvent carries on from there, so the cycle depends on the clips reporting their
 * end. Starts go through PlayAnimation, which hands the index to the AnimatorViewController_OV_Wex
 * found by Initialize. The two static functions reach the controller through a scene object and do
 * nothing if the object is null or has none.
 */
#include "ui/story/Render3DRandomAnimationsController.h"

#include "engine/base/Random.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"

namespace orvanta {

using Controller = Render3DRandomAnimationsController;

static const Registered<Render3DRandomAnimationsController> avatar;
static const Registered<Render3DRandomEngineerAnimationsController> engineer;

Render3DRandomAnimationsController::~Render3DRandomAnimationsController() = default;

bool Render3DRandomAnimationsController::Initialize() {
    if (!_animatorController) _animatorController = GetComponent<AnimatorViewController_OV_Wex>();
    // True also promises a non-null Desc, which the callers then read unchecked. A controller that
    // was not found is looked up again on the next call.
    return _animatorController && _animatorController->Desc;
}

std::span<const int32_t> Render3DRandomAnimationsController::AnimationsNoAttention() const {
    // Static, since the returned span only points at the array and the array must outlive the
    // call.
    static constexpr std::array animations{3, 0, 2, 5, 1};
    return animations;
}

std::span<const int32_t> Render3DRandomEngineerAnimationsController::AnimationsNoAttention() const {
    static constexpr std::array animations{int32_t(EngineerAnimations::Work), int32_t(EngineerAnimations::Idle_1),
                                           int32_t(EngineerAnimations::Idle_2)};
    return animations;
}

void Render3DRandomAnimationsController::PlayAnimations(int32_t mainAnimationIndex, bool onlyIdleRandom,
                                                        bool randomNoAttention, int32_t forcedAnimation) {
    _forcedAnimation = forcedAnimation;
    const auto calm = AnimationsNoAttention();
    _mainAnimationIndex = randomNoAttention ? calm[size_t(Random::Range(0, int32_t(calm.size())))] : mainAnimationIndex;
    if (forcedAnimation == None)
        PlayNextAnimation(false, onlyIdleRandom);
    else
        PlayAnimation(forcedAnimation, false);
}

void Render3DRandomAnimationsController::PlayAnimation(int32_t animIndex, bool instantly,
                                                       Predicate shouldStartNextAnimationOnCompleted) {
    if (!Initialize() || _animatorController->Desc->SpecialStateBind.empty()) return;
    _shouldStartNextAnimationOnCompleted = std::move(shouldStartNextAnimationOnCompleted);
    // The empty check above keeps last at 0 or more, as std::clamp needs low <= high. With six
    // states, index 9 plays 5 and -1 plays 0.
    const auto last = int32_t(_animatorController->Desc->SpecialStateBind.size()) - 1;
    _animatorController->SetSpecialState(std::clamp(animIndex, 0, last), instantly);
}

void Render3DRandomAnimationsController::PlayNextAnimation(bool forceDontFilter, bool onlyIdleRandom) {
    if (!Initialize()) return;
    // The main animation comes back after a random one: with main 0 and current 3, 0 plays now,
    // and the next call finds them equal and goes on to a random pick.
    if (!forceDontFilter && _currentAnimationIndex != _mainAnimationIndex) {
        _currentAnimationIndex = _mainAnimationIndex;
        return PlayAnimation(_mainAnimationIndex, false);
    }
    const auto& groups = _animatorController->Desc->SpecialStateBind;
    std::vector<int32_t> candidates;
    for (int32_t i = 0; i < int32_t(groups.size()); ++i) {
        if (i == _mainAnimationIndex) continue;
        const bool isIdle =
            Strings::Lower(groups[size_t(i)].StartStateNameWithOverride()).find("idle") != std::string::npos;
        // Idle mode goes by the state name and may repeat the last pick; the other mode takes any
        // name but skips that pick. With main 0, last pick 2 and four states, it leaves 1 and 3.
        if (onlyIdleRandom ? isIdle : i != _lastNotMainAnimationIndex) candidates.push_back(i);
    }
    const int32_t next =
        candidates.empty() ? _mainAnimationIndex : candidates[size_t(Random::Range(0, int32_t(candidates.size())))];
    _currentAnimationIndex = _lastNotMainAnimationIndex = next;
    PlayAnimation(next, false);
}

bool Render3DRandomAnimationsController::ShouldStartNextAnimationOnCompleted() {
    // Taken out before it is asked, so a predicate that itself starts an animation with a new
    // predicate does not wipe the new one.
    const Predicate asked = std::exchange(_shouldStartNextAnimationOnCompleted, {});
    return !asked || asked();
}

void Render3DRandomAnimationsController::AnimationFinishedEvent() {
    if (!ShouldStartNextAnimationOnCompleted()) return;
    if (_forcedAnimation == None)
        PlayNextAnimation(false, true);
    else
        PlayAnimation(_forcedAnimation, false);
}

void Render3DRandomAnimationsController::StopForcedAnimation(const SceneObject* objToRender) {
    if (auto* avatar = objToRender ? objToRender->GetComponent<Controller>() : nullptr) avatar->ResetForcedAnimation();
}

void Render3DRandomAnimationsController::PlayAvatarAnimations(const SceneObject* objToRender,
                                                              int32_t mainAnimationIndex, bool randomNoAttention,
                                                              int32_t forcedAnimation) {
    if (auto* avatar = objToRender ? objToRender->GetComponent<Controller>() : nullptr)
        avatar->PlayAnimations(mainAnimationIndex, /*onlyIdleRandom=*/true, randomNoAttention, forcedAnimation);
}

} // namespace orvanta
