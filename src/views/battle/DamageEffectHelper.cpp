/*
 * Turns a building's health into a damage level and keeps the effects of that level at points of
 * its model. UpdateDamageView acts only when the level changes: ShowPoints hands the old effects
 * to DestroyAfterDelay and starts one SetupPoint for each point the new level reaches. These tasks
 * run unawaited on one cancellation token, and finished effects gather in _effectHolders. Dispose
 * cancels the token and clears that list.
 */
#include "views/battle/DamageEffectHelper.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Transform.h"
#include "visuals/buildings/UniversalDamageHelper.h"
#include "visuals/destruction/DestructionSettings.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

namespace {

// Effects whose object has gone, or that lack a UniversalDamageHelper, are passed over. Particles
// already in the air may live on, so this does not remove the effect.
void StopEmission(const std::vector<Ref<VfxHolder>>& effects) {
    for (const Ref<VfxHolder>& effect : effects) {
        auto* particles = effect->ObjWptr ? effect->ObjWptr->GetComponent<UniversalDamageHelper>() : nullptr;
        if (particles) particles->ParticleSystemEmissionOff();
    }
}

} // namespace

DamageEffectHelper::DamageEffectHelper(Component& building, Handle<DestructionConfig> config)
    : _building(&building)
    , _config(std::move(config)) {}

DamageEffectHelper::~DamageEffectHelper() = default;

// Each bound belongs to the worse level: 0.75 gives 0, 0.5 gives 1, and 0.25 or less gives 2.
int32_t DamageEffectHelper::GetDamageLevel(float healthPercent) {
    if (healthPercent > 0.75f) return NoDamage;
    return healthPercent > 0.5f ? 0 : healthPercent > 0.25f ? 1 : 2;
}

void DamageEffectHelper::UpdateDamageView(float percent) {
    const int32_t level = GetDamageLevel(percent);
    if (level == NoDamage || level == _lastLevel) return;
    const DestructionConfig::DestructionVariant* variant = GetConfig();
    // _lastLevel stays as it was without a variant, so the next update tries this level again.
    if (!variant) return;
    ShowPoints(variant->DestructionPoints, level);
    _lastLevel = level;
}

// The variant is drawn once and kept as a copy, so that all levels of one building use the same
// set of points.
const DestructionConfig::DestructionVariant* DamageEffectHelper::GetConfig() {
    if (!_configVariant && _config && !_config->Variants.empty())
        _configVariant = _config->Variants[Random::Range(0, static_cast<int32_t>(_config->Variants.size()))];
    return _configVariant ? &*_configVariant : nullptr;
}

void DamageEffectHelper::ShowPoints(const std::vector<Point>& points, int32_t damageLevel) {
    // The exchange leaves an empty list for the new effects, while the old ones burn out in a task
    // that owns them.
    DestroyAfterDelay(std::exchange(_effectHolders, {}), _lifeTokenSource.Token()).Forget();
    for (const Point& point : points) {
        // Points add up: level 1 shows those of level 0 and 1. Both levels go into the choice of
        // the effect's name.
        if (point.Level <= damageLevel) SetupPoint(point, damageLevel, _lifeTokenSource.Token()).Forget();
    }
}

Task<> DamageEffectHelper::DestroyAfterDelay(Effects transforms, CancellationToken cancellationToken) {
    if (transforms.empty()) co_return;
    StopEmission(transforms);
    // Cancelling ends the wait early and quietly, so the loop below still clears the effects.
    co_await Frame::Delay(DESTROY_AFTER_DELAY / 1000.0f, TimeKind::Game, cancellationToken).Quietly();
    for (const Ref<VfxHolder>& effect : transforms) VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(effect);
}

Task<> DamageEffectHelper::SetupPoint(Point point, int32_t damageLevel, CancellationToken cancellationToken) {
    const DestructionSettings* settings = DestructionSettings::Instance();
    if (!_building || !settings) co_return;
    // Held by handle, since the model part may be destroyed while the effect loads; it is asked
    // again after the wait.
    const Handle<Transform> parent = GetEffectParent(_building->GetTransform(), point.TransformPath);
    const std::optional<std::string> name = settings->GetEffectPrefabName(point.EffectType, damageLevel, point.Level);
    if (!parent || !name) co_return;

    VfxInstantiateProperties effect;
    effect.Name = *name;
    effect.VfxUser = &_building->GetSceneObject();
    effect.ParentTransform = parent;
    // The effect must stay until the level changes, so this class ends it.
    effect.UseAutoDisable = false;
    effect.IgnoreInstantiateCooldown = true;
    const Ref<VfxHolder> holder = co_await VfxInstantiateHelper::CreateVFXHolderAsync(effect, cancellationToken);
    if (!holder || !holder->ObjWptr) co_return;
    _effectHolders.push_back(holder);
    if (parent) UpdateEffectPosition(point, *parent, holder->ObjWptr->GetTransform());
}

// Walks down one child for each name, so "a/b" is child b of child a. A name that is not found
// gives null.
Transform* DamageEffectHelper::GetEffectParent(Transform& root, std::string_view path) {
    Transform* part = &root;
    for (const std::string& name : Strings::Split(path, '/')) {
        part = part->FindChild(name);
        if (!part) break;
    }
    return part;
}

void DamageEffectHelper::UpdateEffectPosition(const Point& point, Transform& parent, Transform& effect) {
    effect.SetParent(&parent, /*keepWorld=*/true);
    effect.SetLocalPosition(point.Position);
    effect.SetLocalRotation(LookRotation(point.Direction));
    if (point.EffectType != DestructionConfig::EffectType::ZergBlood) {
        effect.RotateAround(effect.Position(), effect.Right(), 90);
        return;
    }
    // Blood runs down, however its part of the model is tilted.
    effect.SetParent(nullptr, /*keepWorld=*/true);
    // Just the angle about x is dropped: {30, 45, 10} becomes {0, 45, 10}. Attaching again with
    // the world pose kept preserves that on a tilted parent.
    const Vector3 angles = effect.Euler();
    effect.SetEuler({0, angles.y, angles.z});
    effect.SetParent(&parent, /*keepWorld=*/true);
}

// The holders stay in the list, so a later level or Dispose can still clear them.
void DamageEffectHelper::EmissionOffPS() {
    StopEmission(_effectHolders);
}

void DamageEffectHelper::Dispose() {
    _lifeTokenSource.Cancel();
    for (const Ref<VfxHolder>& effect : std::exchange(_effectHolders, {}))
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(effect);
}

} // namespace orvanta
