/*
 * Turns the state of a map object into an animation group and a playing speed. Set-up builds a
 * table of weighted rows per state from the shared or the own map; each animation request then
 * derives the state, draws a row and hands its index to the animator. The last index is remembered
 * so that a running loop isn't restarted. Form mode switches the animator to unscaled time and is
 * undone at release.
 */
#include "visuals/controllers/EffectsControllerWithAnimator.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<StandardAnimationStateToIndexMapHolder> registeredStandardAnimationStateToIndexMapHolder;
static const Registered<EffectsControllerWithAnimator> registeredEffectsControllerWithAnimator;

StandardAnimationStateToIndexMapHolder::~StandardAnimationStateToIndexMapHolder() = default;
EffectsControllerWithAnimator::~EffectsControllerWithAnimator() = default;

using enum STANDART_ANIMATION_STATE_ENUM;

void EffectsControllerWithAnimator::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // A pooled view still holds the index of its former life; without the reset, a loop with the
    // same index would not be started.
    ResetLastPlayedAnimationIndex();
    PrepareAnimationByStateMap();
}

void EffectsControllerWithAnimator::OnGUISetupImpl(MapObject* logicMapObject) {
    SetAnimatorUIMode(true);
}

void EffectsControllerWithAnimator::OnReleaseImpl() {
    // It is read now because the base forgets it.
    const bool wasInGui = GuiNow();
    EffectsControllerBase::OnReleaseImpl();
    if (wasInGui) SetAnimatorUIMode(false);
}

void EffectsControllerWithAnimator::SetAnimatorUIMode(bool active) {
    // The flag is set even when there is no animator to switch.
    SetGuiNow(active);
    if (!AnimatorVC || !AnimatorVC->ChangeStateAnimator) return;
    AnimatorVC->ChangeStateAnimator->SetUnscaledTime(active);
    // Drops the speed that the last move or attack left behind.
    AnimatorVC->SetSpeed(1);
}

// Stores running sums of the weights, then divides them by the total. Weights 1 and 3 for one
// state become 1 and 4, then 0.25 and 1, so the first row owns a quarter of the range.
void EffectsControllerWithAnimator::PrepareAnimationByStateMap() {
    _animationByStateMap.clear();
    const bool shared = AnimationMap && !AnimationMap->AnimationIndexMap.empty();
    for (const auto& row : shared ? AnimationMap->AnimationIndexMap : AnimationIndexMap) {
        AnimationStateDesc& rows = _animationByStateMap[row.State];
        rows.push_back({row.Index, row.Weight + (rows.empty() ? 0 : rows.back().WeightRelativePosition)});
    }
    // If the weights of a state add up to zero, its rows stay at zero and the draw falls through
    // to the last one.
    for (auto& [state, rows] : _animationByStateMap)
        if (const float sum = rows.back().WeightRelativePosition; sum != 0)
            for (AnimationStateElementStruct& row : rows) row.WeightRelativePosition /= sum;
}

int32_t EffectsControllerWithAnimator::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    const auto found = _animationByStateMap.find(state);
    if (found == _animationByStateMap.end()) return -1;
    const AnimationStateDesc& rows = found->second;
    if (rows.size() == 1) return rows[0].IndexInDescriptor;
    // With upper ends 0.25 and 1, a draw of 0.1 takes the first row and 0.6 the second. The rows
    // must stay in the order in which they were summed.
    const float drawn = Random::Unit();
    for (const AnimationStateElementStruct& row : rows)
        if (row.WeightRelativePosition > drawn) return row.IndexInDescriptor;
    // Reached when no upper end lies above the draw, as with weights that are all zero.
    return rows.back().IndexInDescriptor;
}

STANDART_ANIMATION_STATE_ENUM
EffectsControllerWithAnimator::GetStandartAnimationStateFromObjectState(MapObject* object) const {
    if (!object) return IDLE;
    // The order decides when several tests hold: moving comes before attacking, and attacking
    // before death.
    if (object->IsGeneralMovingState()) return MOVE;
    // The target is that of this view's parent, not of the object passed in. A map without a row
    // for ATTACK_FLYING yields -1; there is no fallback to ATTACK.
    if (object->IsGeneralAttackState()) return Target() && Target()->IsFlying() ? ATTACK_FLYING : ATTACK;
    if (object->ObjStateIs<DeadState>()) {
        const BattleMapObject* fallen = As<BattleMapObject>(object);
        return fallen && fallen->NeedPlayOverdamageDieAnimation() ? DEATH_EPIC : DEATH;
    }
    if (object->ObjStateIs<SelfDestroyState>()) return KAMIKAZE;
    if (object->ObjStateIs<ActivationState>()) return ACTIVATION;
    return object->ObjStateIs<DroneIsInWorkingState, WorkingProcessState>() ? WORK : IDLE;
}

// A slowed unit walks slowly, and an attack's clip fills one cycle of the attack.
static float SpeedOf(MapObject* object, STANDART_ANIMATION_STATE_ENUM state, float clipLength) {
    // A unit with move speed 50 and default 100 plays at 0.5, when idle too. A default below 1
    // would make the quotient useless, so it gives 1.
    if (state == IDLE || state == MOVE) {
        const Unit* unit = AsUnit(object);
        return unit && unit->DefaultMoveSpeed() >= 1 ? float(unit->MoveSpeed()) / float(unit->DefaultMoveSpeed()) : 1;
    }
    const AttackerBattleMapObject* attacker = As<AttackerBattleMapObject>(object);
    if (state != ATTACK || clipLength == 0 || !attacker) return 1;
    // A clip of 2 seconds in a cycle of 0.5 seconds plays at 4 times its speed.
    if (const float cycle = attacker->AttackTimeLenghtSec_ForRender(); cycle > 0) return clipLength / cycle;
    zoLog::Error(Format("attackerMapObject.AttackTimeLenghtSec_ForRender == 0f, Code: {0}", attacker->Code()));
    return 1;
}

void EffectsControllerWithAnimator::OnAnimationChangeImpl(MapObject* parentLogicObj) {
    const STANDART_ANIMATION_STATE_ENUM state = GetStandartAnimationStateFromObjectState(parentLogicObj);
    const int32_t index = GetAnimationIndexByState(state);
    if (index >= 0 && AnimatorVC) {
        // The index comes from map data and may not fit this animator. The return leaves the
        // remembered index untouched.
        if (!AnimatorVC->Desc || index >= std::ssize(AnimatorVC->Desc->SpecialStateBind))
            return zoLog::Error(Format("Animation descriptor is null: objectCode {0}, animationIndex {1}",
                                       parentLogicObj ? parentLogicObj->Code() : 0, index));
        const auto& group = AnimatorVC->Desc->SpecialStateBind[index];
        // Set even if the clip isn't restarted, so a unit slowed in mid-walk changes pace without
        // a jump.
        AnimatorVC->SetSpeed(SpeedOf(parentLogicObj, state, group.StartClipLenght()));
        // A loop goes on while the draw gives the same index; a clip that doesn't loop starts
        // again at each request.
        if (index != _lastPlayedAnimationIndex || !group.IsLoop)
            AnimatorVC->SetSpecialState(index, /*instantly=*/false);
    }
    // Also stores -1, so after a state without a clip the former loop is started anew.
    _lastPlayedAnimationIndex = index;
}

std::string EffectsControllerWithAnimator::GetCurrentAnimationNameImpl() const {
    return AnimatorVC ? AnimatorVC->GetCurrentAnimationName() : "";
}

// Gives 0 without an animator, so a caller that divides by the length has to check it.
float EffectsControllerWithAnimator::GetCurrentAnimationTimelenghtImpl() const {
    return AnimatorVC ? AnimatorVC->GetCurrentAnimationTimelenght() : 0;
}

void EffectsControllerWithAnimatorHelper::OnAnimationChange(EffectsControllerWithAnimator* view,
                                                            MapObject* parentLogicObj) {
    if (view && !view->IsDestroyed()) view->OnAnimationChangeImpl(parentLogicObj);
}

std::string EffectsControllerWithAnimatorHelper::GetCurrentAnimationName(const EffectsControllerWithAnimator* view) {
    return view ? view->GetCurrentAnimationNameImpl() : "";
}

float EffectsControllerWithAnimatorHelper::GetCurrentAnimationTimelenght(const EffectsControllerWithAnimator* view) {
    return view ? view->GetCurrentAnimationTimelenghtImpl() : 0;
}

} // namespace orvanta
