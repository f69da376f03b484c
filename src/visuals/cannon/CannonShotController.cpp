/*
 * Draws a cannon's shot: muzzle flashes that follow a curve, bursts of glow, shells and smoke, and
 * trails towards the target. Setup must come first, since it attaches the controller to the barrel
 * and builds the flash lists and particle templates that the other methods use. StartShotCannonFX
 * and StartShotCannonTrail fire once per shot, while SetCannonFXAnimation is called with a new
 * share as the shot goes on.
 */
#include "visuals/cannon/CannonShotController.h"

#include "core/scene/ParticleHelper.h"
#include "core/scene/TransformHelper.h"
#include "engine/base/Random.h"
#include "engine/draw/Lines.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

static const Registered<CannonPropHolder> registeredCannonPropHolder;
static const Registered<CannonShotController> registeredCannonShotController;

CannonPropHolder::~CannonPropHolder() = default;
CannonShotController::~CannonShotController() = default;

void CannonShotController::Setup(Transform& barrel, Places places) {
    _places = std::move(places);
    TransformHelper::LinkAndResetTransform(&barrel, &GetTransform());
    SmokePS->GetTransform().SetLocalPosition(_places.Smoke);

    // At least one center muzzle is required, since at(0) throws on an empty list.
    ShotMuzzleCenterObj->GetTransform().SetLocalPosition(_places.CenterMuzzles.at(0));
    // The original serves as the first flash, so copies are made only from index 1 on.
    // StartShotCannonTrail also relies on this first entry.
    _shotMuzzleCenterLineRenderArray = {ShotMuzzleCenterObj};
    for (size_t i = 1; i < _places.CenterMuzzles.size(); ++i)
        _shotMuzzleCenterLineRenderArray.emplace_back(CopyFlash(*ShotMuzzleCenterObj, _places.CenterMuzzles[i], 0));
    ShotMuzzleSideObj->GetTransform().SetLocalPosition(_places.SideMuzzle);
    _shotMuzzleSideLineRenderArray = {ShotMuzzleSideObj,
                                      CopyFlash(*ShotMuzzleSideObj, Scaled(_places.SideMuzzle, {-1, 1, 1}), -90)};

    _shotGlowParticleReference = ParticleHelper::GetReferenceParticleFromSystem(*ShotGlowPS);
    _shellParticleReference = ParticleHelper::GetReferenceParticleFromSystem(*ShellPS);
    // Puts the flashes into their resting size, so that they do not keep the template's size until
    // the first shot.
    SetCannonFXAnimation(0);
}

LineRenderer* CannonShotController::CopyFlash(const LineRenderer& flash, const Vector3& place, float yaw) {
    LineRenderer* copy = SceneObject::Instantiate(flash, GetTransform());
    // The copy's local transform is reset first, so only the place and yaw given here decide where
    // it sits under the barrel.
    copy->GetTransform().ResetLocal();
    copy->GetTransform().SetLocalPosition(place);
    copy->GetTransform().SetLocalEuler({0, yaw, 0});
    return copy;
}

static void SizeFlashes(const std::vector<Handle<LineRenderer>>& flashes, const Vector2& size) {
    for (const Handle<LineRenderer>& flash : flashes) {
        flash->SetStartWidth(size.y);
        flash->SetEndWidth(size.y);
        flash->SetPoint(1, {0, 0, size.x});
    }
}

// The share scales length and width together: a dimension of (2, 0.4), a curve value of 0.5 and a
// CenterSize of 2 give (2, 0.4). For the flashes to be invisible at rest, the scale curves have to
// be 0 at share 0. PropHolder must be set.
void CannonShotController::SetCannonFXAnimation(float value) {
    const CannonPropHolder& look = *PropHolder;
    SizeFlashes(_shotMuzzleCenterLineRenderArray,
                look.ShotMuzzleCenterDimension * look.ShotMuzzleCenterScaleCurve.Evaluate(value) * _places.CenterSize);
    SizeFlashes(_shotMuzzleSideLineRenderArray,
                look.ShotMuzzleSideDimension * look.ShotMuzzleSideScaleCurve.Evaluate(value) * _places.SideSize);
}

// The result can be null, so callers check it before use. The count limit is set as high as it
// goes, so quick shots are not held back by earlier effects with the same id.
static SceneObject* ShowEffect(std::string_view code, const Transform& at, int32_t targetId, Transform* owner,
                               float seconds) {
    return ObjectsPool::instance().request_effect_instantiation_internal({.code = std::string(code),
                                                                          .asset_version = "1",
                                                                          .position = at.Position(),
                                                                          .rotation = at.Rotation(),
                                                                          .target_id = targetId,
                                                                          .ownerTransform = owner,
                                                                          .time_to_live_external = seconds,
                                                                          .max_effects_same_id_external = INT32_MAX});
}

void CannonShotController::StartShotCannonFX() {
    Transform& barrel = GetTransform();
    for (const Vector3& place : _places.Glows) {
        // The template is reused for each place and only its position changes, so the look set up
        // in the particle system is kept.
        _shotGlowParticleReference.Position = place;
        ShotGlowPS->Emit(_shotGlowParticleReference, 1);
        SceneObject* fire = ShowEffect(CANNON_SHOOT_FIRE_FX, barrel, InstanceId(), &barrel, 1);
        // Without a fire object the glow has still been emitted, and the loop goes on to the next
        // place.
        if (!fire) continue;
        // The fire is taken off the barrel and then placed in world space, so it stays where the
        // shot went off while the barrel recoils.
        fire->GetTransform().SetParent(nullptr, /*keepWorld=*/true);
        fire->GetTransform().SetPositionAndRotation(barrel.ToWorldPoint(place), barrel.Rotation());
    }
    for (const Vector3& place : _places.Shells) {
        _shellParticleReference.Position = place;
        // Each shell gets its own random axis, so shells thrown out together do not tumble alike.
        _shellParticleReference.AxisOfRotation = Random::OnUnitSphere();
        ShellPS->Emit(_shellParticleReference, 1);
    }
    SmokePS->Emit(5);
}

void CannonShotController::StartShotCannonTrail(const Vector3& targetWorldPos) {
    const auto& flashes = _shotMuzzleCenterLineRenderArray;
    // Measured from the first muzzle only; with several muzzles their trails all share this
    // length.
    const float distance = Length(targetWorldPos - flashes[0]->GetTransform().Position());
    // The index moves before it is used, so the shots go through 1, 2, 3, 0 and then 1 again.
    m_currentTrailEffectIndex = (m_currentTrailEffectIndex + 1) % (CANNON_TRAIL_MAX_INDEX + 1);
    for (size_t i = 0; i < flashes.size(); ++i) {
        // A single muzzle gives "Cannon_trail_1", while two give "Cannon_trail_1L" and
        // "Cannon_trail_1R". Further muzzles go on alternating, so a third is L again.
        const std::string code = Format("{0}{1}{2}", CANNON_TRAIL_FX, m_currentTrailEffectIndex,
                                        flashes.size() < 2 ? ""
                                        : i % 2 == 0       ? "L"
                                                           : "R");
        if (SceneObject* trail = ShowEffect(code, flashes[i]->GetTransform(), -1, nullptr, 1.5f))
            trail->GetTransform().SetLocalScale({1, 1, distance});
    }
}

} // namespace orvanta
