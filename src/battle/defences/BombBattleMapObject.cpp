/*
 * Makes a bomb that waits for a unit, goes off and hits either one target or all around it.
 * TryTrigger moves it from searching to activation, and Attack then chooses by splash radius
 * between DealDamage and DealSplashDamage. The splash path first settles the list of victims,
 * through CollectVictims and, under a damage limit, KeepSmallest, and only then deals damage. The
 * remaining methods keep the view in step with the state: hidden in battle until activation, and
 * with a prefab of its own when broken.
 */
#include "battle/defences/BombBattleMapObject.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ConfigConstants.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/ListSort.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "visuals/animation/CircleAnimation.h"
#include "visuals/controllers/BombEffectsControllerBase.h"
#include "visuals/destruction/SpecialDestroyToTargets.h"

namespace orvanta {

static const Registered<BombBattleMapObject> registered;

BombBattleMapObject::~BombBattleMapObject() = default;

// Read once and then kept; an empty list counts as read too.
const MapObject::Names& BombBattleMapObject::TriggerIgnoreClasses() const {
    return _triggerIgnoreClasses ? *_triggerIgnoreClasses
                                 : _triggerIgnoreClasses.emplace(GetListProperty("trigger_ignore"));
}

bool BombBattleMapObject::TryTrigger(MapObject& unit, Vector2 position, int64_t time) {
    // Only a searching bomb can be triggered, so a second unit cannot replace the target once
    // activation has begun.
    if (!CheckDistanceToPosition(position) || !ObjStateIs<SearchingForTargetState>()) return false;
    if (!CanAttackTargetflyingOrGround(unit) || !TargetNotIgnored(unit)) return false;
    SetTargetAndActivationState(unit, time);
    return true;
}

void BombBattleMapObject::Attack(int64_t time) {
    DelayAttackBegin();
    ++AttacksCounter;
    DamageEffectOnAttack();
    // Below a radius of 1 only the target is hit, and DealDamage makes the self-destruction check
    // itself. A splash is logged without a target.
    const bool splash = SplashRadius() >= 1;
    LogBuilding(time, BuildingLogAction::A, splash ? nullptr : Target());
    if (!splash) return DealDamage(time, GetFavouriteTarget());
    // The centre has to be settled before FillSplashCoords spreads the damage around it.
    if (SplashCoordToTarget() && Target()) splashCoord = Target()->Position();
    FillSplashCoords(ConfigConstants::bombs_damage_reduction_coeff);
    ClearSplashData();
    FillTargetsForBuildingsSplash();
    DealSplashDamage(time, GetFavouriteTarget());
    CheckAttackSelfDestruction(time);
}

void BombBattleMapObject::DealDamage(int64_t time, MapObjectType favouriteTarget) {
    // The Ref keeps the victim alive through its own destruction in ReceiveDamage.
    const Ref victim(TargetAsBattleMapObject());
    if (!victim) return;
    // A spared class takes no damage, yet the bomb still goes on to the self-destruction check.
    if (TargetNotIgnored(victim->ClassId()))
        victim->ReceiveDamage(DirectHit(AgainstType(Damage(), *victim, favouriteTarget), time));
    CheckAttackSelfDestruction(time);
}

std::vector<BombBattleMapObject::DamageInfo> BombBattleMapObject::CollectVictims(MapObjectType favouriteTarget,
                                                                                 bool limited) {
    std::vector<DamageInfo> victims;
    for (const auto& [object, damage] : SplashVictims(/*byDeployTime=*/true)) {
        // MaxTargets counts only when no damage limit is set, and below 1 it means no cap. With a
        // cap of 3 and a count starting at 0, three objects of which one is spared yield two
        // victims.
        if (!limited && MaxTargets() >= 1 && _totalTargets >= MaxTargets()) break;
        ++_totalTargets; // Who is spared counts too.
        if (!TargetNotIgnored(object->ClassId())) continue;
        victims.push_back({object, AgainstType(damage, *object, favouriteTarget),
                           object->GetBuffedProperty("HousingSpace"), object->GetAISortId()});
    }
    return victims;
}

// Spends `housingSpace` on the smallest victims first and stops at the first that does not fit.
// Sizes 5, 1 and 2 with a space of 7 are sorted to 1, 2, 5: the first two leave 4, so the 5 is
// dropped. Equal sizes go by sort ID, which keeps the choice repeatable.
void BombBattleMapObject::KeepSmallest(std::vector<DamageInfo>& victims, int32_t housingSpace) {
    ListSort(victims, [](const DamageInfo& a, const DamageInfo& b) {
        return a.HousingSpace != b.HousingSpace ? a.HousingSpace - b.HousingSpace : a.SortID - b.SortID;
    });
    auto end = victims.begin();
    // A victim of size 0 needs at least 1 space left but uses none.
    while (end != victims.end() && housingSpace >= std::max(end->HousingSpace, 1))
        housingSpace -= (end++)->HousingSpace;
    victims.erase(end, victims.end());
}

void BombBattleMapObject::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    const int32_t limit = GetBuffedProperty("MaxDmgLimit");
    std::vector<DamageInfo> victims = CollectVictims(favouriteTarget, /*limited=*/limit > 0);
    if (limit > 0) KeepSmallest(victims, limit);
    const Handle<SpecialDestroyToTargets> special = ViewPart<SpecialDestroyToTargets>();
    std::vector<Handle<SceneObject>> swallowed;
    for (const DamageInfo& info : victims) {
        BattleMapObject& victim = *info.Target;
        const bool canBeSwallowed = special && victim.CanHaveForcedDestroy() && !victim.IsDestroyed();
        // Set before the damage, because the victim may be destroyed inside ReceiveDamage and the
        // flag has to be in place by then.
        victim.SetForcedSpecialDestroy(canBeSwallowed);
        victim.ReceiveDamage(SplashHit(info.Dmg, time));
        if (canBeSwallowed && victim.IsDestroyed()) {
            swallowed.emplace_back(victim.GameObject());
            victim.SetDestroyActiveTill(time + special->DestroyTimeInMS);
        } else {
            // A victim that survived, or cannot be swallowed, must not carry the flag into a
            // later, ordinary destruction.
            victim.SetForcedSpecialDestroy(false);
        }
    }
    // Runs once after the loop, so that the effect gets all swallowed objects together.
    if (special) special->ApplyDestroyEffectToObjects(swallowed);
}

std::string BombBattleMapObject::FindPrefabCode(bool buildingProcessPrefab) const {
    return ObjStateIs<BrokenState>() ? Format(TwoParsDots, Code(), BROKEN_SUFFIX)
                                     : AttackerBattleMapObject::FindPrefabCode(buildingProcessPrefab);
}

void BombBattleMapObject::SetObjStateBasedOnState() {
    // Remembered before the base changes the state, since the prefab depends on it: the view is
    // set up again both on entering and on leaving BrokenState.
    const bool wasBroken = ObjStateIs<BrokenState>();
    AttackerBattleMapObject::SetObjStateBasedOnState();
    if (wasBroken || ObjStateIs<BrokenState>()) SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false).Forget();
}

void BombBattleMapObject::UpdateHintBubble() {
    if (!IsAtHome() || Selected() || !ObjStateIs<BrokenState>() || !GameObject()) return ReturnHintBubbleToPool();
    ShowHint(nullptr, "Re-arm", "rearm");
}

Vector3 BombBattleMapObject::GetUpgradeBubblePosition() const {
    // Sizes 1 and 2 both give 0.5, size 3 gives 1 and size 4 gives 1.5.
    const auto offset = [](int32_t size) { return size >= 2 ? static_cast<float>(size - 1) / 2 : 0.5f; };
    const Vector3 centre = GetFixedPosition();
    return {centre.x + offset(Width()), UPGRADE_BUBBLE_HEIGHT, centre.z + offset(Height())};
}

void BombBattleMapObject::RegisterFreeze(bool fade) {
    AttackerBattleMapObject::RegisterFreeze(fade);
    BombEffectsControllerBaseHelper::StartUnhide(ControllerAs<BombEffectsCommonControllerBase>());
}

void BombBattleMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The freeze is taken off while the scene object it applies to is still there.
    UnregisterFreeze(/*fade=*/false);
    AttackerBattleMapObject::ReleaseGameObject(immediate, forceDelete);
}

void BombBattleMapObject::SetRadiusToGroundEffect(Handle<SceneObject> in_effect) {
    auto* circle = in_effect ? in_effect->GetComponent<CircleAnimation>() : nullptr;
    if (circle) circle->SetScaleMulForRadiusTransform(static_cast<float>(SplashRadius()));
}

// Reveal and Hide store what the render call reports, so a call that returns false leaves the flag
// as it was and the next one tries again.
void BombBattleMapObject::Reveal() {
    if (!_objectEnabled) _objectEnabled = EnableObjectRenders();
}

void BombBattleMapObject::Hide() {
    if (_objectEnabled) _objectEnabled = !DisableObjectRenders();
}

void BombBattleMapObject::EnableCurrentStateEffects() {
    AttackerBattleMapObject::EnableCurrentStateEffects();
    if (ObjStateIs<ActivationState>()) return Reveal();
    // In other states, such as BrokenState, the visibility stays as it is.
    if (!ObjStateIsNormal() && !ObjStateIs<SearchingForTargetState>()) return;
    // The owner sees waiting bombs at home and in the editor; elsewhere they are hidden.
    if (IsAtHome() || AppGlobalState->AppState == AppState::BaseEditor) return Reveal();
    Hide();
}

} // namespace orvanta
