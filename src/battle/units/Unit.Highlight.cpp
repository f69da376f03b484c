/*
 * Shows on the model what happens to a unit: coloured glows for buffs and levels, a highlight for
 * damage and a push away from the blow. Glows are kept in a list in the order they were applied,
 * with the visible one remembered apart, so that releasing one can bring back another. Damage
 * enters through ApplyUniversalDamageEffect, which highlights first and then moves the unit either
 * by a force in the crowd physics or by shifting the model. Most drawing is passed on to a helper
 * that works on the unit's highlight controller.
 */
#include "battle/units/Unit.h"

#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Transform.h"
#include "model/rules/LibProcessor.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"
#include "visuals/selection/DamageAndBuffHighlightController.h"
#include "visuals/selection/DamageHighlighFXControllerHelper.h"

namespace orvanta {

DamageAndBuffHighlightController* Unit::DamageAndBuffHighlightControllerInstance() const {
    return _highlightController.get();
}

void Unit::SetDamageAndBuffHighlightControllerInstance(std::shared_ptr<DamageAndBuffHighlightController> own) {
    _highlightController = std::move(own);
}

// The choice is stored even without a controller; the helper hears of it only if there is one.
void Unit::SetAllowDamageRimHighlight(bool allow) {
    m_allowRimHighlight = allow;
    if (_highlightController) DamageHighlighFXControllerHelper::OnChangeRimHiglightAllowanceImpl(*this);
}

// Only a model is needed here, whereas clearing and stopping require a controller.
void Unit::ApplyDamageHighlighEffectImpl() {
    if (GameObject()) DamageHighlighFXControllerHelper::ApplyDamageHighlighEffect(*this);
}

void Unit::ClearDamageHighlighEffectImpl() {
    if (_highlightController) DamageHighlighFXControllerHelper::ClearDamageHighlighEffect(*this);
}

void Unit::SetBuffImpl(const HighlightColorPair& in_buffCulminationColor,
                       const HighlightColorPair& in_buffAmbientColor) {
    DamageHighlighFXControllerHelper::SetBuffImpl(*this, in_buffCulminationColor, in_buffAmbientColor);
}

void Unit::StopBuffImpl() {
    if (_highlightController) DamageHighlighFXControllerHelper::StopBuffImpl(*this);
}

// One glow is seen at a time. When it ends, the one before it shows again.
void Unit::ApplyBuffHiglightEffect(BUFF_HIGHLIGHT_TYPE_ENUM type, bool withListAdd) {
    HighlightColorPair culmination, ambient;
    // Without a model or a colour scheme nothing is recorded, so the type does not enter the list
    // either.
    if (!GameObject() || !BuffHighlightColorSchemeHolder::TryGetColorSchemeByType(type, culmination, ambient)) return;
    SetBuffImpl(culmination, ambient);
    m_lastAppliedBuffHiglightEffectType = type;
    if (withListAdd) m_appliedBuffHiglightEffectList.push_back(type);
}

// With A and then B applied, releasing B shows A again, while releasing A only takes it off the
// list and B stays lit. One entry goes per call, so a type applied twice has to be released twice.
void Unit::ReleaseBuffHiglightEffect(BUFF_HIGHLIGHT_TYPE_ENUM type) {
    auto& glows = m_appliedBuffHiglightEffectList;
    if (const auto found = std::ranges::find(glows, type); found != glows.end()) glows.erase(found);
    if (type != m_lastAppliedBuffHiglightEffectType) return;
    if (glows.empty()) return ReleaseAllBuffHiglightEffects();
    // The type is already in the list; adding it again would leave an entry that no release
    // matches.
    ApplyBuffHiglightEffect(glows.back(), /*withListAdd=*/false);
}

void Unit::ReleaseAllBuffHiglightEffects() {
    m_lastAppliedBuffHiglightEffectType = BUFF_HIGHLIGHT_TYPE_ENUM::NONE;
    StopBuffImpl();
    m_appliedBuffHiglightEffectList.clear();
}

// The type is written even when the answer is false, so the caller should use it only after a
// true.
bool Unit::IsLvlRimHiglightUsed(const Dictionary& in_properties, BUFF_HIGHLIGHT_TYPE_ENUM& out_type) {
    const int32_t level = DictionaryUtils::GetIntOrDefault(&in_properties, "rim", 0);
    out_type = BuffHighlightColorSchemeHolder::HiLvlToBuffHighlightType(level);
    return level >= 1;
}

void Unit::CheckLvlRimColor() {
    BUFF_HIGHLIGHT_TYPE_ENUM rim{};
    // The level check runs before the call and fills in rim for it. Heroes get no level glow.
    if (!IsHero() && IsLvlRimHiglightUsed(*Properties(), rim)) ApplyBuffHiglightEffect(rim, /*withListAdd=*/true);
}

void Unit::ApplyUniversalDamageEffect(Vector3 damageCenterPos, int32_t attackerCode, int32_t damage) {
    if (!GameObject()) return;
    SetUniversalDamage(damageCenterPos, attackerCode);
    Transform& model = GameObject()->GetTransform();
    const Vector3 away = Normalized(model.Position() - damageCenterPos);
    ApplyDamageHighlighEffectImpl();
    // Damage over time is highlighted but does not push, since its many small hits would keep
    // shoving the unit.
    if (IsDamageOverTime(attackerCode)) return;
    if (PhysicsIsOn()) {
        // The push grows with the root of the damage and is capped: damage 0 gives 0.5, damage 1
        // gives 1, and damage 4 or more gives 2. Heavier units move less; at strength 2 a mass of
        // 8 yields a force of 0.05.
        const float strength = std::clamp(std::sqrt(static_cast<float>(damage)), 0.5f, 2.f);
        return applyForce(strength * away / static_cast<float>(GetMass()) / 5, /*external=*/true);
    }
    if (ForceCantBeApplied() || DefenceDoesntApplyDamageEffect(attackerCode)) return;
    // The configured offset is in hundredths: 20 moves the model by 0.2.
    const Vector3 pushed = model.Position() + away * (static_cast<float>(ConfigConstants::unit_dmg_offset) / 100);
    const Vector3 gap = pushed - GetPositionWithOffset();
    // The limit is compared with a squared distance on the ground: 25 becomes 0.25, which is half
    // a unit of length. A hit that would carry the model farther is dropped, not shortened, so
    // repeated hits cannot drive it away from its logical place.
    if (gap.x * gap.x + gap.z * gap.z <= static_cast<float>(ConfigConstants::unit_dmg_max_dist) / 100)
        model.SetPosition(pushed);
}

// An empty list spares the class lookup, and an attacker without a known class still pushes.
bool Unit::DefenceDoesntApplyDamageEffect(int32_t attackerCode) {
    const Names& classes = ConfigConstants::dont_apply_force_to_targets_classes;
    const int32_t classId = classes.empty() ? 0 : StaticDependenciesHolder::LibProcessor->ItemClassByCode(attackerCode);
    return classId != 0 && ListsClass(classes, classId);
}

bool Unit::IsDamageOverTime(int32_t attackerCode) {
    const int32_t unitClass = StaticDependenciesHolder::LibProcessor->UnitClassByCode(attackerCode);
    // The unit class is tried first; the item class serves attackers that are not units.
    return std::ranges::count(
               GlobalConstants::DamageOverTimeClassIds,
               unitClass != 0 ? unitClass : StaticDependenciesHolder::LibProcessor->ItemClassByCode(attackerCode)) > 0;
}

} // namespace orvanta
