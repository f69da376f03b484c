/*
 * Turns one planned attack into a volley of bullets, using settings read from the attacker's
 * model. Two attack infos are cached, one for ground and one for flying targets, and the small
 * getters read whichever was chosen last, choosing one on demand. CreateBullets first chooses the
 * info that fits the present target, then aims each bullet, takes the next shot point and launches
 * with a start delay and an arrival time. A change of model drops both infos, so they are built
 * again at the next use.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "battle/paths/MovementAlgorithms.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/AttackInfoContainer.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/projectiles/BulletLife.h"
#include "visuals/projectiles/BulletLifeParticle.h"

namespace orvanta {

// Each info is built at its first use and then kept. _currentSetAttackInfo is a plain pointer into
// one of the two shared pointers, so it must never outlive them. Without a game object the former
// choice stays.
void AttackerBattleMapObject::SetupCurrentAttackInfo(bool in_isForFlyingTarget) const {
    if (!GameObject()) return;
    std::shared_ptr<AttackInfoContainer>& info = in_isForFlyingTarget ? _airAttackInfo : _groundAttackInfo;
    if (!info) info = CreateAttackInfo(in_isForFlyingTarget);
    _currentSetAttackInfo = info.get();
}

// Fills in only a missing choice and does not switch when a ground target gives way to a flying
// one. Having no target counts as ground.
void AttackerBattleMapObject::TrySetupCurrentAttackInfo() const {
    if (!_currentSetAttackInfo) SetupCurrentAttackInfo(Target() && Target()->IsFlying());
}

// A null result is not remembered as a failure: SetupCurrentAttackInfo tests for null and tries
// again at its next call.
std::shared_ptr<AttackInfoContainer> AttackerBattleMapObject::CreateAttackInfo(bool in_isForFlyingTarget) const {
    if (!GOPropertiesCommon()) return nullptr;
    std::optional<AttackInfoContainer> info = AttackInfoContainer::Of(*GameObject(), in_isForFlyingTarget);
    return info ? std::make_shared<AttackInfoContainer>(std::move(*info)) : nullptr;
}

// The nodes of an attack belong to one model, and an upgrade or a skin brings another.
void AttackerBattleMapObject::BeforeGameObjectChanged() {
    BattleMapObject::BeforeGameObjectChanged();
    // Cleared together with the infos it points into, otherwise AttackLook could read one that is
    // gone.
    _currentSetAttackInfo = nullptr;
    _groundAttackInfo = _airAttackInfo = nullptr;
}

const AttackInfoContainer& AttackerBattleMapObject::AttackLook() const {
    // An empty info stands in when none can be built, so the getters need no null test. It is
    // static because a reference to it is returned.
    static const AttackInfoContainer nothing;
    TrySetupCurrentAttackInfo();
    return _currentSetAttackInfo ? *_currentSetAttackInfo : nothing;
}

int32_t AttackerBattleMapObject::NumberOfBullets() const {
    return AttackLook().Prop.NumberOfBullets;
}

int32_t AttackerBattleMapObject::BulletCode() const {
    return AttackLook().Prop.BulletCode;
}

std::string AttackerBattleMapObject::BulletMovementAlgortihmName() const {
    return AttackLook().Prop.BulletMovementAlgorithmName;
}

int32_t AttackerBattleMapObject::BulletDelayMS() const {
    return AttackLook().Prop.BulletDelayMS;
}

float AttackerBattleMapObject::BulletsInterval() const {
    return AttackLook().Prop.BulletsInterval;
}

bool AttackerBattleMapObject::DoNotCutoffBulletLifetime() const {
    return AttackLook().Prop.DoNotCutoffBulletLifetime;
}

bool AttackerBattleMapObject::RandomizeBulletsCoords() const {
    return AttackLook().Prop.RandomizeBulletsCoords;
}

bool AttackerBattleMapObject::IsParticleBullet() const {
    return AttackLook().Prop.IsParticleBullet;
}

bool AttackerBattleMapObject::DamageEffectOnEnterAttack() const {
    return AttackLook().Prop.DamageEffectOnEnterAttack;
}

bool AttackerBattleMapObject::FireOnGround() const {
    return AttackLook().Prop.FireOnGround;
}

bool AttackerBattleMapObject::LockAnyRotationDamage() const {
    return AttackLook().Prop.LockAnyRotationDamage;
}

bool AttackerBattleMapObject::LockVerticalRotationDamage() const {
    return AttackLook().Prop.LockVerticalRotationDamage;
}

bool AttackerBattleMapObject::ActivateAttackTransformsSeparated() const {
    return AttackLook().Prop.ActivateAttackTransformsSeparated;
}

std::string AttackerBattleMapObject::DamageEffectName() const {
    return AttackLook().Prop.DamageEffectName;
}

MapObject::Transforms AttackerBattleMapObject::ShotPoints() const {
    return AttackLook().ShotPoints;
}

MapObject::Transforms AttackerBattleMapObject::AttackTransformsContinuous() const {
    return AttackLook().AttackTransformsContinuous;
}

MapObject::Transforms AttackerBattleMapObject::AttackTransformsEveryAttack() const {
    return AttackLook().AttackTransformsEveryAttack;
}

// A model without common properties counts as supporting stacking.
bool AttackerBattleMapObject::SupportVerticalStacking() const {
    return !GOPropertiesCommon() || GOPropertiesCommon()->SupportVerticalStacking();
}

Ref<ModelMovementAlgorithm> AttackerBattleMapObject::GetBulletMovementAlgorithm() const {
    Ref<ModelMovementAlgorithm> flight = MovementAlgorithmsCreator::Create(BulletMovementAlgortihmName());
    auto* arc = As<ParabolicMovementAlgorithm>(flight.get());
    // Only a parabolic flight has a height to set; the others are returned as created.
    if (arc && GOPropertiesCommon()) arc->Height = GOPropertiesCommon()->ParabolicBulletMaxHeight;
    return flight;
}

// The attack has just been planned, so its time is when the damage lands and the last bullet arrives.
void AttackerBattleMapObject::CreateBullets() {
    // The getters keep the last choice, so it is renewed here before BulletCode and the other
    // values are read for this target.
    if (Target()) SetupCurrentAttackInfo(Target()->IsFlying());
    if (!GameObject() || !Target() || !Target()->GameObject() || !NextAction || BulletCode() <= 0)
        return AfterCreateBullets();
    // The interval is given in seconds, while delays and arrivals are in milliseconds.
    const int64_t interval = Maths::ToLong(BulletsInterval() * 1000);
    const Transforms shotPoints = ShotPoints();
    for (int32_t index = 0; index < NumberOfBullets(); ++index) {
        const std::optional<BulletAim> aim = AimBullet(index);
        if (!aim) return;
        // Bullets normally arrive before the hit, the last one exactly on it. Three bullets 200 ms
        // apart get places -2, -1 and 0, so they land 400 ms early, 200 ms early and on time. With
        // DoNotCutoffBulletLifetime the places are 0, 1 and 2, and the first one lands on time
        // instead.
        const int32_t place = DoNotCutoffBulletLifetime() ? index : index + 1 - NumberOfBullets();
        Transform* shotPoint = nullptr;
        if (!shotPoints.empty()) {
            // The index lives on between volleys, so the points keep taking turns. With two points
            // and three bullets, a volley using 1, 0, 1 is followed by one using 0, 1, 0. The
            // modulo also brings an index left by a model with more points back into range.
            _lastShotPointIndex = (_lastShotPointIndex + 1) % static_cast<int32_t>(shotPoints.size());
            shotPoint = shotPoints[_lastShotPointIndex].Get();
        }
        LaunchBullet(index * interval + BulletDelayMS(), NextAction->At + place * interval, shotPoint, *aim);
    }
    AfterCreateBullets();
}

std::optional<AttackerBattleMapObject::BulletAim> AttackerBattleMapObject::AimBullet(int32_t index) {
    const BattleMapObject* target = TargetAsBattleMapObject();
    // With neither a battle target nor a splash cell there is nothing to aim at.
    if (!target && !splashCoord.Inited) return std::nullopt;
    BulletAim aim{target ? target->DamagePosition() : splashCoord.ToVector3_XZ()};
    // Shifts the aim to a cell but adds the height it had before.
    const auto moveOver = [&](Int2 cell) { aim.Destination = cell.ToVector3_XZ() + Vector3{0, aim.Destination.y, 0}; };
    const bool betweenUnits = AsUnit(this) && AsUnit(target);
    const bool hitsTarget = betweenUnits || SplashRadius() == 0 || SplashCoordToTarget();
    // A bullet follows the target only when the hit is meant for the target itself. One that fires
    // on the ground follows flying targets only.
    if (target && hitsTarget && (!FireOnGround() || target->IsFlying())) aim.Followed = target->DamagePoint();
    // This case overrides the following chosen above, because the bullet has to end on the cell
    // and not on a moving target.
    if (!betweenUnits && ClosestSplashCoord()) {
        moveOver(GetClosestCoordToSplashCoord());
        aim.Followed = nullptr;
    } else if (!hitsTarget && SplashRadius() > 0) {
        moveOver(splashCoord);
    }
    // The offset depends on the index alone and repeats after the end of the table, so every
    // volley spreads alike.
    if (RandomizeBulletsCoords())
        aim.Destination += GlobalConstants::BulletsSpreadingOut[index % GlobalConstants::BulletsSpreadingOut.size()];
    if (BulletDestinationSpecial()) aim.Destination = GetBulletDestinationSpecial(aim.Destination, index);
    return aim;
}

void AttackerBattleMapObject::LaunchBullet(int64_t delay, int64_t arrival, Transform* shotPoint, const BulletAim& aim) {
    const Vector3 start = (shotPoint ? *shotPoint : GameObject()->GetTransform()).Position();
    // An ordinary bullet gets a scene object of its own, while particle bullets share one object
    // that is kept between volleys.
    if (!IsParticleBullet()) {
        auto& bullet = SceneObject::Create("BulletLifeObj").AddComponent<BulletLife>();
        return bullet.Initialize(delay, arrival, BulletCode(), start, shotPoint, aim.Destination,
                                 GetBulletMovementAlgorithm(), aim.Followed, this);
    }
    // The shared object is set up for a single bullet code, so another code needs a new one.
    if (BulletCode() != _bulletLifeParticleCode) ReleaseParticleBullet();
    if (!_bulletLifeParticle) {
        _bulletLifeParticle = &SceneObject::Create("BulletLifeParticleObj").AddComponent<BulletLifeParticle>();
        _bulletLifeParticleCode = BulletCode();
        _bulletLifeParticle->Initialize(_bulletLifeParticleCode, this);
    }
    _bulletLifeParticle->AddBullet(delay, arrival, start, shotPoint, aim.Destination, aim.Followed);
}

void AttackerBattleMapObject::ReleaseParticleBullet() {
    _bulletLifeParticleCode = -1;
    // The member is emptied before Clear runs, so the next particle bullet creates a fresh object.
    if (_bulletLifeParticle) std::exchange(_bulletLifeParticle, {})->Clear();
}

bool AttackerBattleMapObject::UseBulletsVsAir() const {
    return Target() && Target()->IsFlying() && IsGeneralAttackState() &&
           std::ranges::count(GlobalConstants::ClassesWithBulletsVsAir, ClassId()) > 0;
}

Vector3 AttackerBattleMapObject::GetDeployVec() const {
    const Transforms points = ShotPoints();
    return !points.empty() && points.front() ? points.front()->Position() : Position().ToVector3_XZ();
}

Transform* AttackerBattleMapObject::TargetDamagePoint() const {
    const BattleMapObject* target = TargetAsBattleMapObject();
    return target ? target->DamagePoint() : nullptr;
}

Vector3 AttackerBattleMapObject::TargetDamagePosition() const {
    const BattleMapObject* target = TargetAsBattleMapObject();
    return target ? target->DamagePosition() : Vector3();
}

void AttackerBattleMapObject::ScaleLaserToTarget(Transform* laser) const {
    if (!laser || !TargetAsBattleMapObject()) return;
    Vector3 scale = laser->LocalScale();
    // The laser stretches along z and ends slightly short of the damage point: at a distance of 5
    // the scale is 4.9.
    scale.z = Length(TargetDamagePosition() - laser->Position()) - 0.1f;
    laser->SetLocalScale(scale);
}

} // namespace orvanta
