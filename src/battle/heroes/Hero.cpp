/*
 * Carries a hero through battle and life on a base. In battle it counts the player's orders, marks
 * the ordered target with a pooled bubble and a ground effect, and tells listeners of health
 * changes. On a base it chooses between roaming, resting in RegenState and the stopped state, and
 * shows or drops the health bar to match. The target bubble lives from an accepted order until the
 * target is cleared or found missing, or the hero is destroyed.
 */
#include "battle/heroes/Hero.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/SceneObject.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "ui/motion/GroundCirclesEffect.h"
#include "views/battle/HeroColliderHelper.h"
#include "visuals/bubbles/BubbleRotator.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/bubbles/UIHeroControlBubble.h"

namespace orvanta {

static const Registered<Hero> registered;

namespace {

constexpr std::string_view ControlBubbleCode = GlobalConstants::HeroTargetPrefabCode;

} // namespace

Hero::Hero() {
    SetDamageAndHPBubbleOffset({0, 5, 0});
}

Hero::~Hero() = default;

// A change of perk also drops the stored heal radius by setting it to -1, since the old value may
// not hold under the new state.
void Hero::SetHeroPerkActive(bool active) {
    _heroPerkActive = active;
    _healAttackRadiusSqr = -1;
}

int32_t Hero::AttackerHeroCastingStatePeriod() const {
    return Cached(_attackerHeroCastingStatePeriod, "attacker_hero_casting_state_period");
}

void Hero::CheckAndAndApplyBuffsAndDebuffs(int64_t time) {
    if (!_heroPerkActive) HeroKind::CheckAndAndApplyBuffsAndDebuffs(time);
}

// A hit on a destroyed hero changes nothing and tells nobody. Otherwise listeners are told after
// the base class has handled the hit, so they read the new health.
void Hero::ReceiveDamage(const Hit& hit) {
    if (IsDestroyed()) return;
    HeroKind::ReceiveDamage(hit);
    NotifyOnHPChange();
}

void Hero::NotifyOnHPChange() {
    if (!SummonedByHero) OnHeroReceiveDamage(*this); // His card does not tell of his copies.
}

void Hero::OnDestroyed(int64_t time) {
    HeroOnDestroyed(time);
    ReleaseHeroTargetBubble();
    HeroKind::OnDestroyed(time);
}

void Hero::Clear() {
    HeroKind::Clear();
    DestroyCollider();
}

// Orders of the player

void Hero::IncrementControlUsed() {
    ++_userControlsUsed;
    ControlPerkUsed(*this);
}

bool Hero::SaveControlTarget(MapObject& target, int64_t targetTill, bool showSpecialBubble) {
    const bool accepted = HeroKind::SaveControlTarget(target, targetTill, showSpecialBubble);
    if (accepted && showSpecialBubble) RequestHeroTargetBubble(&target);
    return accepted;
}

void Hero::ClearControlledTarget() {
    HeroKind::ClearControlledTarget();
    ReleaseHeroTargetBubble();
}

void Hero::TargetUpdateBubble(MapObject& target) {
    if (!ControlTarget) HeroKind::TargetUpdateBubble(target);
}

void Hero::RequestHeroTargetBubble(MapObject* target) {
    if (!target || !target->GameObject()) return;
    const Vector3 point = target->GetFixedPosition();
    // The width is stored before the effect is requested, because SetupRadiusEffect reads it when
    // the effect is shown.
    targetWidth = target->Width();
    ShowEffect({.Code = GlobalConstants::RadiusHeroTargetPrefabCode,
                .Position = point + Vector3{0, 0.022f, 0},
                .OnShown = {this, &Hero::SetupRadiusEffect}});
    // A second order reuses the bubble that is already out and only moves it, so one hero holds at
    // most one.
    if (!_heroTargetBubble)
        _heroTargetBubble = ObjectsPool::instance().request_obj_instance(std::string(ControlBubbleCode), "1", point, {},
                                                                         ObjectPrefabType::Bubble);
    if (!_heroTargetBubble) return;
    StaticDependenciesHolder::BubbleCanvases->AttachBubble(*_heroTargetBubble, GlobalConstants::MainBubblesLayer);
    _heroTargetBubble->GetTransform().SetPosition(point);
    if (auto* rotation = _heroTargetBubble->GetComponent<BubblesRotation>()) {
        rotation->SetObjTransform(nullptr);
        rotation->no_obj_transform_position = point;
        rotation->bubble_offset = GetHeroControlBubbleOffset();
        rotation->AutoScaling = true;
        BubbleRotator::UpdateScale(*rotation); // The camera has sized the other bubbles of this frame already.
    }
    if (auto* widget = _heroTargetBubble->GetComponent<UIHeroControlBubble>())
        widget->SetupAndShow(ClassId(), SkinClass, Code());
}

void Hero::SetupRadiusEffect(Handle<SceneObject> effect) {
    auto* circles = effect ? effect->GetComponent<GroundCirclesEffect>() : nullptr;
    if (circles) circles->UpdateScaleCurveMultiplier(targetWidth);
}

// Two heroes may have the same target, so their bubbles stand side by side.
Vector3 Hero::GetHeroControlBubbleOffset() const {
    if (ClassId() == GlobalConstants::HeroesClassIds::Atlas) return {-0.7f, 0, 0};
    return ClassId() == GlobalConstants::HeroesClassIds::Kratos ? Vector3{0.7f, 0, 0} : Vector3();
}

// The handle is emptied after the bubble goes back to the pool. A later call then finds nothing to
// return, and the next order requests a bubble anew.
void Hero::ReleaseHeroTargetBubble() {
    if (_heroTargetBubble)
        ObjectsPool::instance().disable_obj(_heroTargetBubble.Get(), ControlBubbleCode, "1", ObjectPrefabType::Bubble);
    _heroTargetBubble = {};
}

// On a base

bool Hero::RestsInsideItsPlace() const {
    const auto* place = As<HeroplaceBuilderMapObject>(Heroplace.Get());
    return place && place->GetEntrancePoint() == Position() && place->IsRegenOrUpgradeState();
}

// Away from targetPos it only starts a walk there. On the spot, a resting hero gets a new
// RegenState and a fresh check of its bar, and a hero in another state goes through
// SetStoppedState; the model is synced in both of these cases.
void Hero::SetRegenState(Int2 targetPos) {
    if (targetPos != Position()) return SetRoamingToPosition(targetPos);
    if (ObjStateIs<RegenState>()) {
        CheckBubble(/*disable=*/RestsInsideItsPlace());
        SetState(New<RegenState>(*this));
    } else {
        SetStoppedState();
    }
    SyncModelPositionWithPositionOnce();
}

void Hero::SetStoppedState() {
    const auto* place = As<HeroplaceBuilderMapObject>(Heroplace.Get());
    if (!place) return;
    // Regeneration or upgrade wins over defence: the base state is used only when the place
    // defends and does neither.
    if (!place->IsRegenOrUpgradeState() && place->IsDefendState()) return HeroKind::SetStoppedState();
    CheckBubble(/*disable=*/RestsInsideItsPlace());
    SetState(New<RegenState>(*this));
}

void Hero::SetBuilderStoppedState() {
    CreateAndInitHpProgressBblWithAlwaysShow();
    SetState(New<BuilderSceneStoppedState>(*this));
    SyncModelPositionWithPositionOnce();
}

void Hero::SetRoamingToPosition(Int2 targetPos) {
    CreateAndInitHpProgressBblWithAlwaysShow();
    // The path has to exist before the state that walks along it starts.
    BuildPath(targetPos);
    SetState(New<RoamingState>(*this));
}

void Hero::CheckBubble(bool disable) {
    if (disable) return ReleaseHpProgresBbl();
    CreateAndInitHpProgressBblWithAlwaysShow();
}

// Without objects the result is a default Int2, so a caller has to expect no rally point.
// Otherwise it is a cell at the edge of one of the objects, moved along the second coordinate
// only.
Int2 Hero::GetRallyPosition() {
    if (!HeroObjectsForRoaming || HeroObjectsForRoaming->empty()) return {};
    const MapObject& object = *AnyOf(*HeroObjectsForRoaming);
    return object.Position() + Int2(0, RowsToEdge(object));
}

void Hero::MoveToNextPointBuilder(int64_t time) {
    if (IgnoreEffectsAndAnimationLogic()) return;
    StepAlongPath();
    OnUnitMoved();
}

void Hero::IgnoreEffectsChanged() {
    if (!IgnoreEffectsAndAnimationLogic() && Heroplace) RotateModelWithTargetCheck(Heroplace->GetFixedPosition());
}

void Hero::SetupCollider() {
    DestroyCollider();
    _colliderHelper = std::make_unique<HeroColliderHelper>(*this);
    _colliderHelper->Setup();
}

// The helper leaves the field before Dispose runs, so a repeated call, as from SetupCollider after
// Clear, finds null and does nothing.
void Hero::DestroyCollider() {
    if (_colliderHelper) std::exchange(_colliderHelper, nullptr)->Dispose();
}

void Hero::EnableCurrentStateEffects() {
    HeroKind::EnableCurrentStateEffects();
    if (ObjStateIs<PerkCastingState>()) EnableWorkingTransforms();
}

void Hero::DisableCurrentStateEffects() {
    HeroKind::DisableCurrentStateEffects();
    if (ObjStateIs<PerkCastingState>()) DisableWorkingTransforms();
}

void Hero::InstantiateUnitInSamePositionAndRotation() {
    ReleaseHpProgresBbl();
    HeroKind::InstantiateUnitInSamePositionAndRotation();
    CreateAndInitHpProgressBblWithAlwaysShow();
}

// The bar is released before the model is replaced and made again only afterwards. Here that is
// after the await, so the hero has no bar in the meantime.
Task<> Hero::InstantiateUnitInSamePositionAndRotationAsync(Callback<void()> cb, CancellationToken ct) {
    ReleaseHpProgresBbl();
    co_await HeroKind::InstantiateUnitInSamePositionAndRotationAsync(std::move(cb), std::move(ct));
    CreateAndInitHpProgressBblWithAlwaysShow();
}

} // namespace orvanta
