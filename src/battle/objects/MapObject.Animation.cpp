/*
 * Picks the clip that fits an object's current state, works out its speed and plays it on up to
 * two players, the main and the basic one. Starting, restarting, the check for idle players and
 * the end of ignoring effects all lead to PlayAnimationForCurrentState. SetForcedAnimation merely
 * stores a clip, which the next such call uses up. With UseNewAnimationSystem the choice is handed
 * to the effects controller, and the player code below it is not reached.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "engine/base/Random.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

using namespace objects;

void MapObject::StartAnimationAndStateBasedEffects() {
    EnableCurrentStateEffects();
    ApplyRepeatableEffects();
    PlayAnimationForCurrentState();
}

// Undoes StartAnimationAndStateBasedEffects in reverse order. _wasFreezed outweighs the ignore
// flag, so a frozen object is still stopped while effects are ignored.
void MapObject::StopAnimationAndStateBasedEffects() {
    if (_ignoreEffectsAndAnimationLogic && !_wasFreezed) return;
    StopAnimation();
    DisableRepeatableEffects();
    DisableCurrentStateEffects();
}

// A clip that is playing starts anew, unless it loops.
static void Restart(Animation& player, const AnimationState& clip) {
    if (player.IsPlaying(clip.Name()) && !clip.Loop()) player.Stop();
    player.Play(clip.Name());
}

void MapObject::PlayAnimationForCurrentState() {
    if (UseNewAnimationSystem) {
        if (IgnoreAnimationChange) return;
        auto* view = As<EffectsControllerWithAnimator>(EffectsController.Get());
        return EffectsControllerWithAnimatorHelper::OnAnimationChange(view, this);
    }
    AnimationName.clear();
    // The flag is spent here, before the returns below, so a forced clip gets one attempt and
    // later calls go back to the clip of the state.
    if (ForceAnimation && !ForcedAnimationName.empty()) {
        AnimationName = ForcedAnimationName;
        ForceAnimation = false;
    }
    Animation *mainPlayer = AnimationItem(), *basicPlayer = BasicAnimationItem();
    // AnimationName was cleared above, so without a forced name it has to be filled by one of the
    // calls before the last test. Keep that test last.
    if ((!mainPlayer && !basicPlayer) || SpecialAnimationCase() || AnimationName.empty()) return;
    // The same action planned again does not restart its clip, unless its CheckAnimations asks for
    // that.
    if (NextAction && NextAction == _animationAction && !NextAction->CheckAnimations) return;
    _animationAction = NextAction;

    AnimationState* main = mainPlayer ? mainPlayer->State(AnimationName) : nullptr;
    AnimationState* basic = basicPlayer ? basicPlayer->State(AnimationName) : nullptr;
    // The main player's clip sets the speed for both players, even if the basic one's clip has
    // another length.
    const AnimationState* leading = main ? main : basic;
    if (!leading) return;
    const float speed = AnimationSpeed(leading->Length(), leading->Loop());
    for (const auto& [player, clip] : {std::pair(mainPlayer, main), std::pair(basicPlayer, basic)}) {
        if (!clip) continue;
        clip->SetSpeed(speed);
        Restart(*player, *clip);
    }
    EffectsControllerBaseHelper::OnAnimationChange(EffectsController.Get(), this, AnimationName);
}

// Stretches a clip over the period of the planned action.
float MapObject::AnimationSpeed(float length, bool loops) {
    const bool attacks = IsGeneralAttackState();
    // An attack clip counts as one frame longer and so ends a little early: with a frame of 0.02
    // s, a clip of 1 s over a period of 1000 ms plays at 1.02.
    if (attacks) length += GlobalConstants::TargetFrameTime();
    const bool keepsSpeed = !NextAction || NextAction->KeepLastAnimationSpeed || (attacks && loops);
    // Period is in milliseconds: a clip of 1.5 s over 3000 gives 1.5 / 3 = 0.5. A clip that keeps
    // its speed is divided by its own length, which gives 1, and a zero period also gives 1
    // instead of a division by zero.
    const float period = keepsSpeed ? length : NextAction->Period * 0.001f;
    float speed = period < std::numeric_limits<float>::denorm_min() ? 1 : length / period;

    const MapObjectType type = GetObjectType();
    const Unit* unit = As<Unit>(this);
    // Walkers step faster over longer ways: a logical distance of 150 multiplies the speed by 1.5
    // and by AnimationsPerCell. Flyers get 0.2 whatever the period.
    if (unit && IsOneOf(type, MapObjectType::Drone, MapObjectType::Unit) && IsGeneralMovingState())
        speed = IsFlying() ? 0.2f : speed * AnimationsPerCell() * (unit->GetLogicalDistance(/*visual=*/true) * 0.01f);
    if ((type != MapObjectType::Unit && AppGlobalState->BuilderOrVisit()) || ObjStateIs<DeadState>())
        speed += speed * Random::Range(-0.2f, 0.2f); // Neighbours shall not move in step.
    return std::max(speed, 0.0f);
}

void MapObject::StopAnimation() {
    if (AnimationItem()) AnimationItem()->Stop();
    if (BasicAnimationItem()) BasicAnimationItem()->Stop();
}

void MapObject::RestartAnimation() {
    StopAnimation();
    PlayAnimationForCurrentState();
}

// One idle player is enough for a new pick on both. Dead and self-destroying objects are left out,
// so that their last clip is not played again.
void MapObject::CheckAnimation() {
    const auto rests = [](const Animation* player) { return player && !player->IsPlaying(); };
    if ((rests(AnimationItem()) || rests(BasicAnimationItem())) && !ObjStateIs<DeadState, SelfDestroyState>())
        PlayAnimationForCurrentState();
}

// Returns the clip's length in milliseconds, 1250 for 1.25 s, or 0 if no clip was found. The
// former forced clip is dropped in either case.
int32_t MapObject::SetForcedAnimation(std::span<const std::string> animationsNames) {
    ForceAnimation = false;
    ForcedAnimationName.clear();
    const std::string name = SelectRandomAnimation(animationsNames);
    Animation* player = AnimationItem() ? AnimationItem() : BasicAnimationItem();
    const AnimationState* clip = player && !name.empty() ? player->State(name) : nullptr;
    if (!clip) return 0;
    ForceAnimation = true;
    ForcedAnimationName = name;
    return Maths::FloorToInt(clip->Length() * 1000);
}

// Needs the integer Random::Range to leave out its upper bound: three names must give 0 to 2.
std::string MapObject::SelectRandomAnimation(std::span<const std::string> animationList) {
    return animationList.empty() ? "" : animationList[Random::Range(0, static_cast<int32_t>(animationList.size()))];
}

// The index moves before it is used, so a caller starts with -1 to get the first name. After the
// last name it wraps to 0; an empty list leaves it untouched.
std::string MapObject::SelectNextAnimation(std::span<const std::string> animationList, int32_t& index) {
    if (animationList.empty()) return {};
    if (++index >= std::ssize(animationList) || index < 0) index = 0;
    return animationList[index];
}

void MapObject::RewindAnimationOnKeyByName(bool /*in_rewindOnEnd*/, std::string_view animationName) {
    for (Animation* player : {AnimationItem(), BasicAnimationItem()}) {
        const AnimationState* state = player ? player->State(animationName) : nullptr;
        if (state) ResetAnimationClipByName(*player, state->Clip().Get());
    }
}

// Samples at the clip's full length, so the object takes the last pose, not the first.
void MapObject::ResetAnimationClipByName(Animation& in_animation, AnimationClip* in_clip) {
    if (in_clip) in_clip->Sample(in_animation.GetSceneObject(), in_clip->Length());
}

void MapObject::SetIgnoreEffectsAndAnimation(bool val) {
    // IgnoreEffectsChanged follows a real change of the flag, while the animation is played on
    // each call with false.
    if (std::exchange(_ignoreEffectsAndAnimationLogic, val) != val) IgnoreEffectsChanged();
    if (!val) PlayAnimationForCurrentState();
}

void MapObject::EnableWorkingTransforms() {
    SetActive(WorkingTransforms(), true);
}

void MapObject::DisableWorkingTransforms() {
    SetActive(WorkingTransforms(), false);
}

void MapObject::RefreshEffectControllerOnAttackPlanned(int64_t at, MapObject* target) {
    if (EffectsController) EffectsController->OnAttackPlanned(at, target);
}

void MapObject::ApplyDamageEffects() {
    if (auto* view = As<IDestruction>(EffectsController.Get()))
        view->ShowDamageEffects(static_cast<float>(HP()), static_cast<float>(HPMax()));
}

} // namespace orvanta
