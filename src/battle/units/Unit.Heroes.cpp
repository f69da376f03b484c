/*
 * Runs the special abilities of heroes: summoning helpers around the hero, firing bullets at his
 * target and lighting him up while a perk is on. Settings are read under the perk's code rather
 * than the hero's own. Shots go through the shared bullet functions of the unit, and the Helios
 * part adds a damage bonus that is cached and can be replaced by a buffed one. Casting does not
 * check whether the perk may be used.
 */
#include "battle/units/Unit.h"

#include "battle/heroes/Hero.h"
#include "battle/paths/PathFinderNode.h"
#include "battle/perks/HeroPerk.h"
#include "battle/perks/ReplicantPerk.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "views/battle/BattleMapView.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {

// The popup is on unless the configuration switches it off, so a missing entry counts as yes.
bool Unit::PerkPopup() const {
    const Value* available = Properties()->Find("perk_info_available");
    return !available || available->ToBool();
}

int32_t Unit::GetPerkPropertyInt(std::string_view key) const {
    return ReadPerkProperty(ConfigSections::units, key);
}

// Without a perk the answer is 0, the same as for a key that is not configured.
int32_t Unit::ReadPerkProperty(ConfigSections section, std::string_view key) const {
    return PerkCode() != 0 ? _valueSource->GetIntValue(key, *RequestFor(PerkCode(), section), 0) : 0;
}

// A configured class wins and is turned into the code known in the world of the unit's side;
// otherwise the code already stored in the unit is used.
int32_t Unit::FindSummonedUnitsCode() const {
    const int32_t classId = GetDeployedUnitCode();
    return classId != 0 ? LibModel->GetUnitCodeByClassFromWorld(classId, /*opponentWorld=*/IsDefender())
                        : SummonedUnitsCode;
}

// A code passed in is taken even if it is 0, and a code below 1 means no shot. The buffed code is
// read only when none was passed.
void Unit::HeroCreateBullet(int64_t time, std::optional<int32_t> bulletItemCode) {
    const int32_t code = bulletItemCode ? *bulletItemCode : BuffedBulletItemCode();
    if (BattleView() && code >= 1 && AimsAtBattleObject()) FireArcBullet(code, time, time, Target()->Position());
}

void Unit::SetHeroPerkEffect(const HeroPerk* perk, bool enable) {
    auto* view = As<HeroViewControllerBase>(EffectsController.Get());
    if (!view || !perk || perk->Code() != PerkCode()) return; // An order to attack does not light the hero.
    // Enabling adds an entry to the glow list and disabling removes one, so the calls have to come
    // in pairs.
    if (enable) {
        ApplyBuffHiglightEffect(view->WraithHilightBuffType, /*withListAdd=*/true);
    } else {
        ReleaseBuffHiglightEffect(view->WraithHilightBuffType);
    }
    view->SetAbilityStateFromLogic(enable);
}

// The given time counts only when forced, and never reaches back before the last action. With a
// last action at 4200, a forced 5000 gives 5000, a forced 4000 gives 4200, and an unforced call
// gives 4200.
int64_t Unit::GetDeployTimeOnPerkCast(bool forceTime, int64_t time) const {
    return forceTime ? std::max(time, LastActionAt) : LastActionAt;
}

// The index wraps round, so helpers beyond the number of directions share cells with the first
// ones. It must not be negative.
Int2 Unit::NeighbourCell(int32_t index) const {
    const GridStep step = Directions[index % Directions.size()];
    return Position() + Int2(step.dx, step.dy);
}

void Unit::DeployUnits(bool forceTime, int64_t time) {
    if (PerkCode() == 0 || !ConfigQueryHelper->GetConfigHeroPerkByCode(PerkCode()) || SummonedUnitsCode == 0) return;
    const int32_t count = GetDeployedUnitCount(), interval = GetPerkPropertyInt("units_interval");
    int64_t at = GetDeployTimeOnPerkCast(forceTime, time);
    for (int32_t i = 0; i < count; ++i) {
        // The interval is added before the first helper as well: from 1000 with an interval of
        // 200, three helpers come at 1200, 1400 and 1600.
        at += interval;
        Unit* unit = Summon({.Code = SummonedUnitsCode,
                             .At = at,
                             .Cell = NeighbourCell(i),
                             .DefaultCell = Position(),
                             .Defender = IsDefender(),
                             .SetState = true});
        // One failed summon ends the series; helpers already summoned stay.
        if (!unit) return;
        unit->SummonedByHero = true;
    }
}

// The sound needs a model to give it a place, but the helpers are deployed without one too.
void Unit::CastPerkKratos(bool forceTime, int64_t time) {
    if (GameObject())
        MasterAudioHelper::Play3DSound(std::to_string(ClassId()) + ".use_special_ability",
                                       GameObject()->GetTransform().Position());
    DeployUnits(forceTime, time);
}

// The first result is kept, so later calls get it whatever multiplier or level they pass, unless
// force is set. A buffed bonus above 0 takes its place in the answer.
int32_t Unit::GetHeliosBulletFromHeroDamage(int32_t multiplier, std::optional<int32_t> ccLevel, bool force) {
    if (!_heliosBulletFromHeroDamage || force) {
        const BattleMapView* view = BattleView();
        // The level passed in comes first, then that of the command center on the map for a
        // defender, then the one from the rules for the unit's side.
        if (!ccLevel && IsDefender() && view && view->CommandCenter) ccLevel = view->CommandCenter->GetLevel();
        if (!ccLevel) ccLevel = StaticDependenciesHolder::LibProcessor->cc_level(/*ourWorld=*/!IsDefender());
        const Dictionary* skin = As<Hero>(this) ? ConfigQueryHelper->GetConfigCardByCode(SkinCode) : nullptr;
        // Multiplying before dividing keeps the precision of whole numbers. A skin of level 5, a
        // multiplier of 100 and center level 7 of 10 give 5 * 100 * 6 / 10 = 300; center level 1
        // gives no bonus.
        _heliosBulletFromHeroDamage = DictionaryUtils::GetIntOrDefault(skin, "level", 1) * multiplier * (*ccLevel - 1) /
                                      std::max(ConfigSearchHelper::GetCommandCenterMaxLevel(), 1);
    }
    return HeliosBulletFromHeroDamageBuffed > 0 ? HeliosBulletFromHeroDamageBuffed : *_heliosBulletFromHeroDamage;
}

// A buff of the hero's damage raises the bonus of his bullet in the same proportion.
void Unit::HeliosSetDamage(int32_t dmg) {
    // The old buffed bonus has to go first, or GetHeliosBulletFromHeroDamage would return it as
    // the base. With a configured damage of 200, a buffed 300 and a base bonus of 40, the new
    // bonus is 60. Unchanged damage keeps the base bonus, and a configured 0 would divide by zero.
    HeliosResetDamage();
    const int32_t configured = GetBuffedProperty("Damage");
    if (configured * 100 == 0 || dmg == configured) return;
    HeliosBulletFromHeroDamageBuffed = dmg * GetHeliosBulletFromHeroDamage(100) * 100 / (configured * 100);
}

void Unit::HeliosDealDamage(int64_t time, bool defender) {
    HeliosCreateBaseBullet(time, defender, BuffedBulletItemCode());
}

void Unit::HeliosCreateBaseBullet(int64_t time, bool defender, std::optional<int32_t> bulletItemCode) {
    const int32_t code = bulletItemCode ? *bulletItemCode : BuffedBulletItemCode();
    if (!BattleView() || code < 1 || !Target()) return;
    // A failed shot ends the attack here. When the target is no battle object, no bullet is fired,
    // yet self-destruction and a lost target are still checked.
    if (AimsAtBattleObject() && !FireFromShotPoint(code, time, defender)) return;
    CheckAttackSelfDestruction(time);
    DropLostTarget();
}

// Clearing the reference makes a second call harmless.
void Unit::HeliosOnDestroyed(int64_t time) {
    if (HeliosReplicantPerk) HeliosReplicantPerk->DestroyPerk(time);
    HeliosReplicantPerk = {};
}

} // namespace orvanta
