/*
 * Keeps a battle object's hitpoints bar, lifetime bar and damage visuals in step with its state.
 * UpdateHitpointsBubble drives the hitpoints bar: it creates the bar on demand, then pushes the
 * remaining fraction and colour into it. That fraction is measured against _initialHP, so
 * SetupInitialHP has to run before it means anything. Damage visuals take a separate path, from
 * ApplyUniversalDamageEffect to a controller that is built on demand for objects that are not
 * units.
 */
#include "battle/combat/BattleMapObject.h"

#include "app/root/AppGlobalState.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/BadgeGenerator.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "render/managers/UniversalDamageMgr.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/SideColors.h"
#include "visuals/destruction/UniversalDamageViewControllerForBuilding.h"

namespace orvanta {

namespace {

// The icon is switched on even without a badge; index and colour then keep what the bubble already
// had.
void ShowBadge(ProgressBblMgr::ProgressBarBubble& bar, const Ref<Badge>& badge) {
    bar.IconExist = true;
    if (!badge) return;
    bar.IconIndex = ProgressBblMgr::instance().GetImageIndexByImageName(badge->SquadBadge.Image.value_or(""));
    bar.IconColor = ToColor32(BadgeGenerator::GetColorFromInt(badge->SquadBadge.ImageColor));
}

} // namespace

void BattleMapObject::UpdateHitpointsBubble() {
    if (NoHitpointsBubble()) return;
    if (!ObjectTransform()) return ReleaseHpProgresBbl();
    if (!_hpProgressBbl) CreateHitpointsBar();
    SetValueToHpProgressBbl(GetLeftHpPart());
}

void BattleMapObject::CreateHitpointsBar() {
    // Without a manager the bar stays empty, and the next UpdateHitpointsBubble tries again.
    if (!ProgressBblMgr::Initialized) return;
    ProgressBblMgr& bars = ProgressBblMgr::instance();
    const Unit* unit = AsUnit(this);
    // IsEnemy() tells the defending side, so the comparison turns it into hostile to us: a
    // defender while our side attacks gives true != false. Heroes are exempt while building or
    // visiting.
    const bool isEnemy = IsEnemy() != OurSideDefends() && !(unit && unit->IsHero() && AppGlobalState->BuilderOrVisit());
    _hpProgressBbl = bars.CreateAndRegistryProgressBarBubble(
        GameObject()->GetTransform(), bars.GetTypeByClassID(ClassId()), isEnemy, BubbleOffset().y, 1);
    if (!_hpProgressBbl) return;
    RefreshHpProgressBubbleLevel(/*resetCache=*/false);
    // Applies a SetAlwaysShowHpProgressBbl call made before the bar existed.
    _hpProgressBbl->HoldStartHideTimer = m_alwaysShow;
    if (!unit) return;
    if (unit->SquadUnit) {
        ShowBadge(*_hpProgressBbl, LibModel->GetAttakerSquadBadge());
    } else if (unit->DefenderSquadUnit) {
        ShowBadge(*_hpProgressBbl, LibModel->GetDefenderSquadBadge());
    }
}

BattleMapObject::Bar BattleMapObject::CreateLifetimeBar(float startValue) const {
    const bool isEnemy = !AppGlobalState->BuilderOrVisit() && IsEnemy() != OurSideDefends();
    Bar bar = ProgressBblMgr::instance().CreateAndRegistryProgressBarBubble(
        GameObject()->GetTransform(), ProgressBblMgr::PROGRESS_TYPE_ENUM::LIFETIME, isEnemy, BubbleOffset().y,
        startValue);
    if (bar) bar->HoldStartHideTimer = bar->NeedResetStartHideTimer = true;
    return bar;
}

void BattleMapObject::ReleaseBar(Bar& bar) {
    // The handle is dropped even when the manager is gone, so a second call does nothing.
    if (bar && ProgressBblMgr::Initialized) ProgressBblMgr::instance().UnregistryProgressBarBubble(bar.get());
    bar.reset();
}

void BattleMapObject::RefreshHpProgressBubbleLevel(bool resetCache) {
    const Unit* unit = AsUnit(this);
    if (!unit || !_hpProgressBbl) return;
    _hpProgressBbl->Lvl = unit->IsHero() ? GetHeroLevel(resetCache) : 0;
    _hpProgressBbl->Boosted = unit->IsHero() && BoostTill() > 0;
}

void BattleMapObject::SetBlinkToHpProgresBbl() {
    if (_hpProgressBbl) _hpProgressBbl->NeedStartBlink = true;
}

void BattleMapObject::SetValueToHpProgressBbl(float in_value) {
    if (!_hpProgressBbl) return;
    _hpProgressBbl->NeedResetStartHideTimer = true;
    _hpProgressBbl->CurrentValue = in_value;
    const std::optional<Color> own = GetForceColor();
    // Without a forced colour the override is cleared, so an earlier one does not stick.
    _hpProgressBbl->OwnColor = own ? std::optional(ToColor32(*own)) : std::nullopt;
}

void BattleMapObject::SetAlwaysShowHpProgressBbl(bool in_enable) {
    m_alwaysShow = in_enable;
    if (_hpProgressBbl) _hpProgressBbl->HoldStartHideTimer = in_enable;
}

// The flag goes first so that a new bar picks it up, and the baseline precedes the update because
// GetLeftHpPart returns 0 without it.
void BattleMapObject::CreateAndInitHpProgressBblWithAlwaysShow() {
    SetAlwaysShowHpProgressBbl(/*in_enable=*/true);
    SetupInitialHP();
    UpdateHitpointsBubble();
}

// With 30 HP left of an initial 120 this gives 0.25.
float BattleMapObject::GetLeftHpPart() const {
    return _initialHP > 0 ? Maths::Clamp01(static_cast<float>(HP()) / _initialHP) : 0;
}

std::optional<Color> BattleMapObject::GetForceColor() const {
    const auto* own = ViewPart<UnitHPColor>();
    return own ? std::optional(own->HPColor) : std::nullopt;
}

void BattleMapObject::ApplyUniversalDamageEffect(Vector3 damageCenterPos, int32_t attackerCode, int32_t damage) {
    if (GameObject() && !UnitDoesntApplyDamageEffect(attackerCode)) SetUniversalDamage(damageCenterPos, attackerCode);
}

bool BattleMapObject::UnitDoesntApplyDamageEffect(int32_t attackerCode) {
    const Names& classes = ConfigConstants::dont_apply_roll_to_targets_classes;
    // Class 0 never matches, so an empty list skips the library lookup and lets the effect
    // through.
    const int32_t classId = classes.empty() ? 0 : StaticDependenciesHolder::LibProcessor->UnitClassByCode(attackerCode);
    return classId != 0 && ListsClass(classes, classId);
}

void BattleMapObject::SetUniversalDamage(Vector3 damageCenterPos, int32_t attackerCode) {
    TryInitDamageController();
    if (!_damageController) return;
    // Measured against the current HPMax, not _initialHP as the bar is; the lower bound of 1
    // prevents a division by zero.
    const float left = Maths::Clamp01(static_cast<float>(HP()) / std::max(HPMax(), 1));
    _damageController->SetDamage(damageCenterPos - GetFixedPosition(),
                                 UniversalDamageMgr::instance().GetAmpByCode(attackerCode), left);
}

void BattleMapObject::TryInitDamageController() {
    // Without a game object the flag stays unset, so a later hit tries again.
    if (_damageControllerInited || !GameObject()) return;
    if (!AsUnit(this))
        _damageController = UniversalDamageMgr::instance().CreateUniversalDamageViewControllerForBuilding(*this);
    _damageControllerInited = true;
}

void BattleMapObject::ClearUniversalDamageController() {
    if (_damageController) {
        _damageController->Clear();
        DestroyObject(_damageController.Get());
    }
    _damageController = {};
    // Lets the next hit build a fresh controller.
    _damageControllerInited = false;
}

bool BattleMapObject::ForceCantBeApplied() const {
    return ListsClass(ConfigConstants::force_cant_be_applied_classes, ClassId());
}

} // namespace orvanta
