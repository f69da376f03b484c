/*
 * Flies a pooled bullet from where it stands to a point or an object, then shows its hit. Init
 * sets the target, and OnInit opens a new lifetime and starts a task that moves the bullet once a
 * frame along the path its subclass supplies. The target is read again on each frame, so the path
 * follows a moving one. Arrive then makes the hit, and Release ends the flight. The target
 * provider and the lifetime token must be in place before the task starts.
 */
#include "visuals/projectiles/BulletViewControllerBase.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectPrefabType.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/Switch.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static const Registered<BulletViewControllerBasePropHolder> registeredBulletViewControllerBasePropHolder;
static const Registered<BulletViewControllerBase> registeredBulletViewControllerBase;
static const Registered<BulletVC_Linear> registeredBulletVC_Linear;
static const Registered<BulletVC_Parabolic> registeredBulletVC_Parabolic;

BulletViewControllerBasePropHolder::~BulletViewControllerBasePropHolder() = default;
BulletViewControllerBase::~BulletViewControllerBase() = default;
BulletVC_Linear::~BulletVC_Linear() = default;
BulletVC_Parabolic::~BulletVC_Parabolic() = default;

static constexpr Vector3 Ahead{0, 0, 1};

void BulletViewControllerBase::Init(Ref<VfxHolder> selfVfxHolder, const Vector3& targetPos, float flyTime) {
    _targetPositionProvider.emplace(std::make_unique<TargetSource_Point>(targetPos, 0),
                                    std::make_unique<TargetingAlgorithm_WorldPoint>());
    OnInit(selfVfxHolder, flyTime);
}

// With a radius the flight ends at the target's surface, on the side of the start, and not at its
// centre.
void BulletViewControllerBase::Init(Ref<VfxHolder> selfVfxHolder, BattleMapObject& target, float flyTime) {
    _targetPositionProvider.emplace(std::make_unique<TargetSource_BattleMapObject>(target),
                                    std::make_unique<TargetingAlgorithm_RadiusSurface>());
    OnInit(selfVfxHolder, flyTime);
}

void BulletViewControllerBase::OnInit(Ref<VfxHolder> selfVfxHolder, float flyTime) {
    InitializeProjectile(selfVfxHolder);
    // The model comes from a pool, and its last flight may have left these hidden.
    Switch(HideAfterDamage, true);
    if (!Holder) return;
    if (!Holder->CreateSoundName.empty())
        MasterAudioHelper::Play3DSound(Holder->CreateSoundName, GetTransform().Position());
    StartFlyAnimationTask(flyTime, LifetimeToken()).Forget();
}

Quaternion BulletViewControllerBase::MoveDirectionRotation(const Vector3& prevPos, const Vector3& newPos) {
    return FromTo(Ahead, Normalized(newPos - prevPos));
}

// Whoever cancels the token has released the bullet, or begun its next flight.
Task<> BulletViewControllerBase::StartFlyAnimationTask(float flyTime, CancellationToken token) {
    // Asked for once, before the first move, since BulletVC_Parabolic measures its height from
    // where the bullet stands now.
    const BulletMovementAlgorithmBase path = MakeBulletMovementAlgorithm();
    const Vector3 start = GetTransform().Position();
    Vector3 previous = start, target = _targetPositionProvider->GetTargetWorldSpacePos(start);
    // With a flyTime of 2, a frame of 0.5 adds 0.25 to share. A flyTime of 0 reaches the end in
    // one pass; a negative one skips the loop, and Arrive uses the target read above.
    for (float share = 0; share < 1 && flyTime >= 0; co_await Frame::Next(token)) {
        share = flyTime > 0 ? Maths::Clamp01(share + Time::Delta() / flyTime) : 1;
        _targetPositionProvider->TryUpdateTargetPos();
        target = _targetPositionProvider->GetTargetWorldSpacePos(start);
        const Vector3 place = path(start, target, share);
        GetTransform().SetLocalPosition(place);
        // The exchange returns the last frame's place and stores the new one, so the bullet looks
        // along the step it has just made.
        if (Holder->IsRotateToDirection)
            GetTransform().SetLocalRotation(MoveDirectionRotation(std::exchange(previous, place), place));
    }
    Arrive(target);
    if (Holder->LiveAfterDamage > 0) {
        Switch(HideAfterDamage, false);
        co_await Frame::Delay(Holder->LiveAfterDamage, TimeKind::Game, token);
    }
    // Release cancels this task's own token, so it has to stay the last step.
    Release(CleanupReason::SCENARIO_SUCCESSFULLY_COMPLETE);
}

void BulletViewControllerBase::Arrive(const Vector3& target) {
    GetTransform().SetLocalPosition(target);
    if (Holder->UseAnimation && Holder->UseFadeout && AnimatorVC)
        AnimatorVC->SetSpecialState(Holder->FadeoutAnimationIndex, /*instantly=*/false);
    if (!Holder->DamageSoundName.empty()) MasterAudioHelper::Play3DSound(Holder->DamageSoundName, target);

    // The hit outlives the bullet: it ends with the map.
    const auto mapToken =
        Holder->DamageVfxName.empty() ? std::nullopt : VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken();
    if (!mapToken) return;
    const Vector3 place{target.x, Holder->EffectOnGround ? 0 : target.y, target.z};
    const VfxInstantiateProperties hit{
        .Name = Holder->DamageVfxName, .Type = ObjectPrefabType::Bullet, .ParentTransform = &GetTransform()};
    // Place and turn are worked out now and copied, because the bullet may be on another flight
    // when the effect has loaded.
    hit.CreateVFXAsync(*mapToken,
                       [place, turn = FromTo(Ahead, DamageDirection())](Handle<SceneObject> effect) {
                           effect->GetTransform().SetPositionAndRotation(place, turn);
                       })
        .Forget();
}

// When flat, a forward of (0.6, -0.8, 0) loses its y and becomes (1, 0, 0). NONE gives Ahead
// itself, which leaves the effect unturned.
Vector3 BulletViewControllerBase::DamageDirection() const {
    const bool flat = Holder->DamageLockPlaneRotation_XZ;
    if (Holder->DamageVfxOrientation == DAMAGE_EFFECT_ORIENTATION::NONE) return Ahead;
    if (Holder->DamageVfxOrientation == DAMAGE_EFFECT_ORIENTATION::FROM_BULLET_DIRECTION)
        return Normalized(Scaled(GetTransform().Forward(), {1, flat ? 0.0f : 1.0f, 1}));
    const Vector2 any = Random::InsideUnitCircle();
    return flat ? Vector3{any.x, 0, any.y} : Random::InsideUnitSphere();
}

BulletViewControllerBase::BulletMovementAlgorithmBase BulletVC_Linear::MakeBulletMovementAlgorithm() const {
    return [level = LockHeight](const Vector3& start, const Vector3& end, float share) {
        return Lerp(start, {end.x, level ? start.y : end.y, end.z}, share);
    };
}

BulletViewControllerBase::BulletMovementAlgorithmBase BulletVC_Parabolic::MakeBulletMovementAlgorithm() const {
    const Vector3 here = GetTransform().Position();
    // With the default 5 and 4, a target 8 away gives 5 * 8 / 4 = 10. The height is fixed at
    // launch even if the target moves later. ReferenceDistance must not be 0.
    const float height =
        Height * Length(_targetPositionProvider->GetTargetWorldSpacePos(here) - here) / ReferenceDistance;
    return [height](const Vector3& start, const Vector3& end, float share) {
        // The sine is 0 at both ends and 1 halfway, so the arc leaves and meets the straight line
        // at start and end.
        return Lerp(start, end, share) + Vector3{0, std::sin(Maths::Pi * share) * height, 0};
    };
}

} // namespace orvanta
