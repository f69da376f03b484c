/*
 * Chooses the animations of an electric trooper and keeps its circle and lightning in step with
 * them. Most of this happens when GetAnimationIndexByState is asked for an index, so that call
 * changes state as well as answering. It uses up flags set by the attack and wall callbacks, and
 * reads the number of units last reported by the perk.
 */
#include "visuals/units/ZeusViewController.h"

#include "battle/units/Unit.h"
#include "visuals/animation/UVAnimationMover.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<ZeusViewController> registered;

static constexpr int32_t FADE_IN_ANIMATION_INDEX = 0, FADE_OUT_ANIMATION_INDEX = 1, ON_ANIMATION_INDEX = 2,
                         OFF_ANIMATION_INDEX = 3; // of the circle
static constexpr int32_t JUMP_IN_INDEX_ANIMATION = 4, JUMP_OUT_INDEX_ANIMATION = 6, ATTACK_IN_ANIMATION_INDEX = 7,
                         ATTACK_IN_FLY_ANIMATION_INDEX = 9;
static constexpr const char* BUFF_EFFECTS_NAME = "2003300";

ZeusViewController::~ZeusViewController() = default;

void ZeusViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    m_currentAmountUnitsInRadius = 0;
    _isJump = _alreadyStartJumpInAnimation = _isPerkAnimationActivate = false;
    _isFirstAttack = true;
    ShowAlive(true);
}

void ZeusViewController::ShowAlive(bool alive) {
    Switch(ElectroShock, !alive);
    if (ElectrodeLightning_UVAnimMover) ElectrodeLightning_UVAnimMover->GetSceneObject().SetActive(alive);
}

void ZeusViewController::ShowCircle(bool shown) {
    // The fade plays only when the state changes, so repeated requests do not start it again.
    if (std::exchange(_isPerkAnimationActivate, shown) != shown)
        PlayState(CircleRadiusAnimatorVC, shown ? FADE_IN_ANIMATION_INDEX : FADE_OUT_ANIMATION_INDEX);
}

int32_t ZeusViewController::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    using enum STANDART_ANIMATION_STATE_ENUM;
    const bool attacks = IsAttack(state), strengthens = attacks && m_currentAmountUnitsInRadius > 0;
    const bool dies = state == DEATH || state == DEATH_EPIC || state == DEATH_FEAR;
    // The first attack after set-up switches the circle on, and this must come before ShowCircle,
    // whose fade-in may follow in the same call.
    if (attacks && std::exchange(_isFirstAttack, false)) PlayState(CircleRadiusAnimatorVC, ON_ANIMATION_INDEX);
    ShowCircle(strengthens);
    if (strengthens) MakeVfxNow(ElectricBackpackFlashVfx);
    ShowAlive(!dies);
    if (dies) PlayState(CircleRadiusAnimatorVC, OFF_ANIMATION_INDEX);

    // The opening clip is used once for each start of an attack: 7 for ATTACK, 9 for the other
    // attack states. Later requests go on to the base.
    if (attacks && std::exchange(_isStartAttackRepeatable, false))
        return state == ATTACK ? ATTACK_IN_ANIMATION_INDEX : ATTACK_IN_FLY_ANIMATION_INDEX;
    if (state == MOVE) {
        // Compares the wall flag with its value at the last MOVE. Going from false to true returns
        // 4, staying true returns -1, going back to false returns 6, and staying false leaves the
        // choice to the base.
        const bool jumped = std::exchange(_alreadyStartJumpInAnimation, _isJump);
        if (_isJump) return jumped ? -1 : JUMP_IN_INDEX_ANIMATION;
        if (jumped) return JUMP_OUT_INDEX_ANIMATION;
    }
    return UnitViewControllerBase::GetAnimationIndexByState(state);
}

void ZeusViewController::ApplyZeusAttackPerk(const std::vector<Ref<MapObject>>& targets, int64_t buffTime) {
    // All targets are counted, including those that get no effect below for want of a unit or a
    // damage point.
    m_currentAmountUnitsInRadius = int32_t(targets.size());
    for (const Ref<MapObject>& target : targets) {
        const Unit* unit = AsUnit(target.get());
        if (Transform* point = unit ? unit->DamagePoint() : nullptr)
            PooledEffect{.Code = BUFF_EFFECTS_NAME,
                         .Position = point->Position(),
                         .TargetId = unit->GetAISortId(),
                         .Follows = point,
                         .Seconds = float(buffTime) / 1000,
                         .Prolong = true}
                .Show();
    }
}

} // namespace orvanta
