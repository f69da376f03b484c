/*
 * Takes a battle object through damage, healing and death, and offers helpers for summoning,
 * logging and reading config values. ReceiveDamage scales the hit, changes HP, records the amount
 * that really applied, updates the visuals and ends in either Destroy or OnAttacked. Destroy marks
 * the object first, then logs, settles a pending action, enters DeadState and finishes in
 * OnDestroyed, which may summon a perk. Both keep a reference to the object for the whole call,
 * because the calls they make may release others.
 */
#include "battle/combat/BattleMapObject.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/ai/BattleStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/combat/BattleMemory.h"
#include "battle/combat/UnitParams.h"
#include "battle/perks/Perk.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Transform.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "views/battle/BattleMapView.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static const Registered<BattleMapObject> registered;

BattleMapObject::BattleMapObject() = default;
BattleMapObject::~BattleMapObject() = default;

Vector3 BattleMapObject::GetBSLocalScale() const {
    if (ClassId() == GlobalConstants::ObjectsClassIds::UnitsLab)
        return UnitsLabBuilderMapObject::UNITS_LAB_BS_LOCAL_SCALE;
    if (ClassId() == GlobalConstants::ObjectsClassIds::Factory) return FactoryBuilderMapObject::FACTORY_BS_LOCAL_SCALE;
    return MapObject::GetBSLocalScale();
}

// Tells the defending side, whichever side we play; the bar code compares it with OurSideDefends()
// to find out who is hostile. Anything that is not a unit counts as defending.
bool BattleMapObject::IsEnemy() const {
    const Unit* unit = AsUnit(this);
    return !unit || unit->Unit::IsDefender(); // The side of a perk's caster does not count here.
}

bool BattleMapObject::IsItAttacker() const {
    return !PlatformHelper::IsReplayChecker || (AsUnit(this) && !IsDefender());
}

void BattleMapObject::ReceiveDamage(const Hit& hit) {
    if (IsDestroyed()) return;
    const Ref self(this);
    int32_t damage = DamageOf(hit);
    // The baseline is taken before HP drops; later, an object that started above HPMax would get
    // too low a value.
    SetupInitialHP();
    SetHP(HP() - damage);
    // From here on, only what the object really lost or gained counts.
    if (HP() < 0) {
        // Has to run while HP is still negative, since the size of the overshoot is its input.
        TakeOverkill(hit.DamageCenterPos);
        // With 30 HP and a hit of 50, HP is now -20 and the damage counted becomes 30.
        damage += HP();
        SetHP(0);
    } else if (damage < 0 && HP() > HPMax()) {
        // Healing is negative damage. At 80 of 100 HP, a heal of 50 gives 130, so -50 + 30 leaves
        // -20 counted.
        damage += HP() - HPMax();
        SetHP(HPMax());
    }
    CountDamage(hit, damage);
    if (damage > 0) {
        ApplyUniversalDamageEffect(hit.DamageCenterPos, hit.AttackerCode, damage);
        SetBlinkToHpProgresBbl();
    }
    UpdateHpDmgBubble(damage);
    if (HP() == 0) {
        // Written directly, as UpdateHitpointsBubble could create a bar for an object that is
        // about to die.
        SetValueToHpProgressBbl(0);
        return Destroy(hit.Time);
    }
    // Called even when nothing was lost, for instance while invulnerable; only the bar update is
    // skipped then.
    OnAttacked(damage, hit.Time);
    if (damage != 0) UpdateHitpointsBubble();
}

// The harder the last blow, the likelier a unit is thrown by it. Only the picture depends on this draw.
void BattleMapObject::TakeOverkill(Vector3 damageCenterPos) {
    Unit* unit = AsUnit(this);
    if (!unit || HPMax() <= 0) return;
    // At -30 HP with an HPMax of 120 this is 25; an overshoot of the full HPMax or more is capped
    // at 100.
    const int32_t percent = std::min(-HP() * 100 / HPMax(), 100);
    _needPlayOverdamageDieAnimation = percent > Random::Range(0, 100) && UseEpicDie();
    if (!_needPlayOverdamageDieAnimation) return;
    const Vector3 way = damageCenterPos - unit->GetPositionWithOffset();
    // A hit from straight above or below gives no horizontal direction to turn to, so the unit
    // keeps its facing.
    if (way.x * way.x + way.z * way.z >= 9.9999994e-11f) unit->RotateModelInstant(damageCenterPos);
}

void BattleMapObject::CountDamage(const Hit& hit, int32_t damage) const {
    // Damage statistics are gathered in the replay checker only.
    if (!PlatformHelper::IsReplayChecker) return;
    BattleMapView::AddDamageDoneStats(hit.AttackerCode, damage, hit.Attacker, hit.FromUnit);
    BattleMapView::AddDamageReceivedStats(Code(), damage, IsItAttacker(), AsUnit(this) != nullptr);
}

// The order matters because the steps use whole numbers: splash first, then the perk coefficient,
// then invulnerability and auras. A splash hit of 10 with an amp of 3 and a perk coefficient of
// 150 gives 30, then 45.
int32_t BattleMapObject::DamageOf(const Hit& hit) {
    const int32_t damage = hit.Splash ? hit.Damage * ReceiveSplashAmp() : hit.Damage;
    return ApplyDmgReductionCoeff(hit.Time, ApplyPerkDamageCoeff(hit.Perk, damage));
}

int32_t BattleMapObject::ReceiveSplashAmp() const {
    // A value of 1 or more is kept from its first reading, so a buff that arrives later does not
    // change it.
    if (_receiveSplashAmp < 1) _receiveSplashAmp = GetBuffedProperty("ReceiveSplashAmp", 1);
    return _receiveSplashAmp;
}

int32_t BattleMapObject::ApplyPerkDamageCoeff(bool perk, int32_t dmg) const {
    // The coefficient is a percentage with 100 as neutral, and fractions are cut off: 7 at 150
    // gives 10.
    return perk ? dmg * GetBuffedProperty("perks_dmg_coeff", 100) / 100 : dmg;
}

int32_t BattleMapObject::ApplyDmgReductionCoeff(int64_t time, int32_t damage) {
    // The last invulnerable moment is included. Healing is below 1 and therefore passes even then.
    return damage >= 1 && time <= _invulnerableTill ? 0 : ApplyAuraEffect(damage);
}

void BattleMapObject::SetupInitialHP() {
    // Negative means not set yet; the first call fixes the baseline. HP may start above HPMax,
    // hence the larger of the two.
    if (_initialHP < 0) _initialHP = std::max(HP(), HPMax());
}

void BattleMapObject::Destroy(int64_t time) {
    if (IsDestroyed()) return;
    const Ref self(this);
    // Set before anything else is called, so that a nested ReceiveDamage or Destroy returns at
    // once.
    SetDestroyed();
    ReleaseDmgHPBubble();
    Unit* unit = AsUnit(this);
    if (GetObjectType() != MapObjectType::Unit) {
        LogBuilding(time, BuildingLogAction::De);
    } else if (unit->ShouldLog()) {
        BattleLogBuilder::Instance().AddEntryUnit(Code(), unit->UnitIndex, time,
                                                  {.Action = UnitLogAction::De,
                                                   .Cell = Position(),
                                                   .Hero = unit->IsHero(),
                                                   .NotSent = unit->IsHero() || !NotDeployIgnoreAndDefender()});
    }
    // This and the next step must precede SetState: both ask the state the object is dying in, and
    // DeadState would hide whether it was moving.
    CheckFinishLastAction();
    if (unit && IsDefender()) unit->OnLeavingPosition(ObjStateIs<MovingState>() ? unit->NextPoint() : Position());
    SetState(New<DeadState>(*this));
    RemoveBuffsDivenToOtherObjects(time);
    OnDestroyed(time);
}

void BattleMapObject::OnDestroyed(int64_t time) {
    if (IsBattleOrReplay()) BattleMemory::Keep(*this);
    // Perks are summoned before the base class does its own part of the destruction.
    if (RealStateIsNormal()) CreatePerk(time);
    MapObject::OnDestroyed(time);
}

void BattleMapObject::CreatePerk(int64_t time) {
    const int32_t code = GetBuffedProperty("PerkItemCode");
    if (code < 1) return;
    // The perk is deployed after its cooldown, counted from the moment of death.
    Unit* unit = SummonDefender(code, time + GetBuffedProperty("CooldownBeforePerkDeploy"), Position());
    // SummonDefender puts every unit on the defending side, so the side of the object that left
    // the perk is kept separately.
    if (auto* perk = As<Perk>(unit)) perk->DefenderPerk = IsDefender();
}

bool BattleMapObject::NeedFinishLastAction() const {
    // There is something to finish only if the next action lies after the last one and the current
    // state allows it.
    if (!NextAction || LastActionAt >= NextAction->At || !ObjState() || !ObjState()->FinishLastAction()) return false;
    if (!dynamic_cast<const AttackerBattleMapObject*>(this)) return false;
    return std::ranges::count(GlobalConstants::ClassesWithBullets, ClassId()) > 0 || UseBulletsVsAir();
}

void BattleMapObject::CheckFinishLastAction() {
    if (!NeedFinishLastAction()) return;
    _finishLastAction = true;
    LastAction = NextAction;
}

Transform* BattleMapObject::DamagePoint() const {
    const ObjectPropertiesCommon* look = GOPropertiesCommon();
    return look ? look->DamagePoint.Get() : nullptr;
}

Vector3 BattleMapObject::DamagePointWorldPos() const {
    if (const Transform* point = DamagePoint()) return point->Position();
    // Falls back to where the model is drawn, and to the fixed position if there is no model.
    // DamagePosition falls back to the logical map position instead.
    return GameObject() ? GameObject()->GetTransform().Position() : GetFixedPosition();
}

Vector3 BattleMapObject::DamagePosition() const {
    const Transform* point = DamagePoint();
    return point ? point->Position() : Position().ToVector3_XZ();
}

bool BattleMapObject::UseEpicDie() const {
    return GOPropertiesCommon() && GOPropertiesCommon()->UseEpicDie();
}

BattleMapView* BattleMapObject::BattleView() {
    const AppViews* views = StaticDependenciesHolder::AppViews.Get();
    // Null when there are no views, and Summon then returns null as well.
    return views ? views->BattleMapView() : nullptr;
}

bool BattleMapObject::IsAtHome() const {
    return AppGlobalState->AppState == AppState::Builder;
}

Ref<MapObjectValueRequest> BattleMapObject::RequestFor(int32_t code, ConfigSections section) const {
    const auto request = New<MapObjectValueRequest>();
    request->Code = code;
    request->ConfigSection = section;
    request->IsOpponent = IsOpponent();
    return request;
}

int32_t BattleMapObject::SinceBattleStart(int64_t time) {
    return static_cast<int32_t>(time - BattleLogBuilder::Instance().BattleStartedTime());
}

uint32_t BattleMapObject::SeedAt(int64_t time) {
    // The seed depends only on the time since the battle began, so the same moment gives the same
    // seed in a replay. An offset of 0 is replaced by the default seed.
    const auto offset = static_cast<uint32_t>(SinceBattleStart(time));
    return offset != 0 ? offset : MersenneTwister::DEFAULT_SEED;
}

Component* BattleMapObject::ViewController() const {
    return EffectsController.Get();
}

Unit* BattleMapObject::Summon(const Summons& summons) {
    BattleMapView* view = BattleView();
    if (!view) return nullptr;
    // Without an initialised DefaultCell the unit's default position is the cell it is summoned
    // on.
    const Ref<Unit> unit =
        view->AddUnitToBattle({.unitCode = summons.Code,
                               .deployTime = summons.At,
                               .pos = summons.Cell,
                               .defaultPos = summons.DefaultCell.Inited ? summons.DefaultCell : summons.Cell,
                               .summonedUnit = true,
                               .defenderUnit = summons.Defender,
                               .setState = summons.SetState,
                               .deployIgnore = true,
                               .vectorDeployPosition = summons.Point,
                               .isHero = summons.Hero,
                               .skinClass = summons.SkinClass,
                               .skinCode = summons.SkinCode});
    return unit.get(); // The view keeps it.
}

Unit* BattleMapObject::SummonDefender(int32_t code, int64_t time, Int2 cell) const {
    return Summon({.Code = code, .At = time, .Cell = cell, .Defender = true, .SetState = true});
}

void BattleMapObject::LogBuilding(int64_t time, BuildingLogAction action, const MapObject* target) const {
    const Unit* unit = AsUnit(target);
    // A target that is not a unit is logged with index -1.
    BattleLogBuilder::Instance().AddEntryBuilding(ObjectId(), time, action, unit ? unit->UnitIndex : -1);
}

bool BattleMapObject::ListsClass(std::span<const std::string> classIds, int32_t classId) {
    if (classIds.empty()) return false;
    // The config lists ids as text, so the id is converted once and compared as a whole string: 12
    // does not match 120.
    const IntKey key(classId);
    return std::ranges::find(classIds, std::string_view(key)) != classIds.end();
}

void BattleMapObject::AddName(Names& names, std::string name) {
    // Duplicates are dropped and the order of first appearance is kept.
    if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
}

void BattleMapObject::AddChild(std::vector<UnitParams>& children, int32_t code, int32_t skinClass,
                               int32_t skinCode) const {
    // A code that yields no parameters adds no child.
    if (const auto child = CreateUnitParams(code, IsOpponent(), skinClass, skinCode)) children.push_back(*child);
}

std::vector<int32_t> BattleMapObject::GetIntListProperty(std::string_view key) const {
    const Names entries = GetListProperty(key);
    std::vector<int32_t> numbers;
    for (const std::string& entry : entries) {
        // Entries that are not numbers are left out, so 3, x, 5 gives 3 and 5 with a single
        // warning for the list.
        if (const std::optional<int32_t> number = Strings::ParseInt(entry)) numbers.push_back(*number);
    }
    if (numbers.size() < entries.size())
        zoLog::Warn(this, Format("\"{0}\" of {1} lists what is no number", key, Code()));
    return numbers;
}

int32_t BattleMapObject::GetCells(std::string_view key) const {
    // Integer division, so a remainder smaller than one cell is lost.
    return GetBuffedProperty(key) / GlobalConstants::CellSizeUnit;
}

} // namespace orvanta
