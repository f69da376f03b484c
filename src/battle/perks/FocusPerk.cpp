/*
 * Points the units in a circle at one object for a limited time. The target must be set before the
 * cast, and the first splash hands it out instead of dealing damage.
 */
#include "battle/perks/FocusPerk.h"

#include "battle/units/UnitTargeted.h"
#include "engine/base/ClassInfo.h"
#include "visuals/selection/ObjectSelectionViewController.h"

namespace orvanta {

static const Registered<FocusPerk> registered;

FocusPerk::~FocusPerk() = default;

void FocusPerk::Deploy(int64_t time) {
    // 10 attacks at a speed of 500 keep the focus for 5000. It is set before the base class
    // deploys, so it is ready for any attack.
    _focusTargetTill = time + AttacksBeforeDie() * AttackSpeed();
    FriendlySplashPerk::Deploy(time);
}

void FocusPerk::AddDeployEntryToLog(int64_t time) {
    LogCast(time, /*heroId=*/0, _focusTarget ? _focusTarget->ObjectId() : 0);
}

void FocusPerk::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    if (std::exchange(_dmgDone, true)) return;
    if (!_focusTarget || !_focusTarget->CanBeTarget()) {
        // With no valid target the perk counts its attacks as used up.
        AttacksCounter = AttacksBeforeDie();
        return;
    }
    for (const SplashVictim& victim : SplashVictims()) {
        Unit* unit = AsUnit(victim.Object.get());
        if (!unit || unit->IsDestroyed() || unit->IsPerk() || As<UnitTargeted>(unit)) continue;
        if (unit->SaveControlTarget(*_focusTarget, _focusTargetTill, /*showSpecialBubble=*/false))
            unit->PlanExternalAction(time, {unit, &Unit::SelectControlledTarget});
    }
}

void FocusPerk::AfterInstantiate() {
    FriendlySplashPerk::AfterInstantiate();
    // The ring is scaled by the diameter, so a radius of 3 gives 6.
    if (auto* ring = ViewPart<ObjectSelectionViewController>())
        ring->ApplyScale(static_cast<float>(2 * SplashRadius()), ObjectSelectionViewController::RING_TYPE_ENUM::OUTER);
}

} // namespace orvanta
