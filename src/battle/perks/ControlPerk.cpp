/*
 * Binds a hero to one chosen object until the control is reset. SetHeroAndTarget has to come
 * before Deploy, which saves the target on the hero and plans his move to it.
 */
#include "battle/perks/ControlPerk.h"

#include "battle/heroes/Hero.h"
#include "battle/results/BattleLogBuilder.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<ControlPerk> registered;

ControlPerk::~ControlPerk() = default;

void ControlPerk::SetHeroAndTarget(MapObject* targetForHero, Hero* hero) {
    TargetForHero = targetForHero;
    PerkHero = hero;
}

void ControlPerk::Deploy(int64_t time) {
    // Without a hero, or during his cooldown, the cast does nothing at all.
    if (!PerkHero || !PerkIsAvailable(CooldownId(), time)) return;
    HeroPerk::Deploy(time);
    if (!HeroIsDeployedAndAlive() || !TargetForHero) return;
    Unit* hero = ItsHero();
    // The largest time means that the control does not run out by itself. If the hero does not
    // take the target, there is neither action nor sound.
    if (!hero->SaveControlTarget(*TargetForHero, std::numeric_limits<int64_t>::max(), /*showSpecialBubble=*/true))
        return;
    hero->PlanExternalAction(time, {hero, &Unit::SelectControlledTarget});
    hero->MapObjPlay3DSound("units", "control_hero");
}

void ControlPerk::AddDeployEntryToLog(int64_t time) {
    LogCast(time, HeroId(), TargetForHero ? TargetForHero->ObjectId() : 0);
    LogAct(time, UnitLogAction::De);
}

void ControlPerk::SetLocalCooldown(int64_t time) {
    ExtendCooldown(CooldownId(), time + PerkCooldown());
}

void ControlPerk::SetGlobalCooldownFor(int64_t time, int32_t perkCode) {
    // Only its own code is exchanged for the hero's: perk 100 and hero 7 give 107. Other codes
    // pass unchanged.
    HeroPerk::SetGlobalCooldownFor(time, perkCode == Code() ? CooldownId() : perkCode);
}

void ControlPerk::PerformAttack(int64_t time) {
    Unit* hero = AsUnit(PerkHero.Get());
    if (hero && !hero->IsDestroyed() && DictionaryUtils::GetBoolOrDefault(Properties(), "ResetControlOnAttack", false))
        hero->ResetControlledTargetOnCooldown(time);
}

void ControlPerk::CheckAttackSelfDestruction(int64_t time) {
    if (!AttacksAreSpent()) return;
    HeroPerk::CheckAttackSelfDestruction(time);
    TargetForHero = {};
}

} // namespace orvanta
