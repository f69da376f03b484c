/*
 * Flies a single bullet model from a shooter to its target, timed by the server clock. After
 * Initialize, each frame waits for the start time, then checks for arrival, requests the model
 * once and moves it. The model comes from a pool through a callback, so the flight can end before
 * it arrives; both the callback and the ending give it back to the pool.
 */
#include "visuals/projectiles/BulletLife.h"

#include "app/root/AppViews.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/paths/MovementAlgorithms.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static const Registered<BulletLife> registered;

BulletLife::~BulletLife() = default;

BulletLife::BulletLife() = default;

static int64_t BattleTime() {
    return StaticDependenciesHolder::SyncQueue->ServerTime();
}

std::string BulletLife::SoundOf(int32_t code) {
    return Format("{0}.{1}", code, "bullet");
}

void BulletLife::Initialize(int64_t delay, int64_t at, int32_t code, const Vector3& position, Transform* shotTransform,
                            const Vector3& destination, Ref<ModelMovementAlgorithm> movementAlgorithm,
                            Transform* targetTransform, MapObject* owner) {
    // The delay is relative while `at` is a point on the battle clock: at time 10000 a delay of
    // 300 gives a start at 10300.
    _createAt = BattleTime() + delay;
    _at = at;
    _code = code;
    _currentPosition = position;
    _shotTransform = shotTransform;
    _destination = destination;
    _movementAlgorithm = std::move(movementAlgorithm);
    _targetTransform = targetTransform;
    _owner = owner;
}

void BulletLife::OnFrame() {
    if (_destroyed || BattleTime() < _createAt) return;
    // Arrival is tested before creation, so a bullet whose time has already run out ends without
    // requesting a model.
    if (HasArrived()) return DestroyBullet().Forget();
    CreateBullet();
    MoveBullet();
}

bool BulletLife::HasArrived() const {
    const BattleMapView* battle = StaticDependenciesHolder::AppViews->BattleMapView();
    if (_at < BattleTime() || !battle || battle->BattleEnded()) return true;
    const Vector3 way = GetTargetPosition() - _currentPosition;
    // Both sides are squared, which spares a root. Until a model brings its own limit,
    // _minDistance is 0 and a squared length is never below it, so only the time or the end of the
    // battle can finish the flight.
    return Dot(way, way) < _minDistance;
}

Vector3 BulletLife::GetTargetPosition() const {
    return _targetTransform && _targetTransform->GetSceneObject().ActiveInHierarchy() ? _targetTransform->Position()
                                                                                      : _destination;
}

Vector3 BulletLife::GetShotPosition() const {
    return _shotTransform ? _shotTransform->Position() : _currentPosition;
}

void BulletLife::CreateBullet() {
    // The flag marks the request, not the arrival, so frames spent waiting for the model do not
    // ask for more.
    if (std::exchange(_requested, true)) return;
    // The muzzle may have moved during the delay, so the start is read again now.
    _currentPosition = GetShotPosition();
    // The model may come after this bullet's end: it is kept so long, to give the model back.
    EffectInstantiateQueue::instance().RequestBullet({.code = std::to_string(_code),
                                                      .asset_version = "1",
                                                      .position = _currentPosition,
                                                      .rotation = LookRotation(GetTargetPosition() - _currentPosition),
                                                      .cb = [self = Ref(this)](Handle<SceneObject> bullet) {
                                                          if (bullet) self->SetupBullet(*bullet);
                                                      }});
}

void BulletLife::SetupBullet(SceneObject& bullet) {
    // The flight ended while the model was loading, so the model goes straight back to the pool.
    if (_destroyed || IsDestroyed())
        return ObjectsPool::instance().disable_bullet(&bullet, _code, /*forceDelete=*/false);
    _bullet = &bullet;
    const std::string sound = SoundOf(_code);
    if (_owner && _owner->GameObject() && MasterAudioHelper::SoundEnabledAndExists(sound)) {
        MasterAudioHelper::Play3DSound(sound, _owner->Position().ToVector3_XZ());
        PlaySoundEvent(sound);
    }
    if (const ObjectPropertiesCommon* tuning = bullet.GetComponent<ObjectPropertiesCommon>()) {
        // The coefficient cuts a share off the time that is left: with _at 11000, now 10000 and
        // 0.25, _at becomes 10750. The clamp limits the cut to the whole remaining time.
        _at -= Maths::ToLong(Maths::Clamp01(tuning->BulletSpeedCoeff) * float(_at - BattleTime()));
        _minDistance = tuning->BulletMinDistanceToTarget;
    }
}

void BulletLife::MoveBullet() {
    if (!_bullet || !_movementAlgorithm) return;
    Transform& model = _bullet->GetTransform();
    const VectorQuaternionPair pose = _movementAlgorithm->Calculate(_at, GetTargetPosition(), _currentPosition,
                                                                    model.Rotation(), /*useRotateTo=*/false, {});
    // The new position is kept because the next call continues from it and HasArrived measures
    // from it.
    _currentPosition = pose.Vector;
    model.SetPositionAndRotation(pose.Vector, pose.Quaternion);
}

Task<> BulletLife::DestroyBullet() {
    // Set before the wait below, so that OnFrame does not start a second ending and a late
    // SetupBullet returns its model.
    _destroyed = true;
    // The hit effect needs a model that has arrived; a bullet that never showed one ends without
    // it.
    if (auto* attacker = As<AttackerBattleMapObject>(_owner.Get()); attacker && _bullet)
        attacker->InstantiateDamageEffectAnyway(/*useInPos=*/true, _currentPosition, _targetTransform.Get(), false);
    const ObjectPropertiesCommon* tuning = _bullet ? _bullet->GetComponent<ObjectPropertiesCommon>() : nullptr;
    if (tuning && tuning->BulletDestroyDelay > 0)
        co_await Frame::Delay(tuning->BulletDestroyDelay, TimeKind::Game); // its trail fades
    if (_movementAlgorithm) _movementAlgorithm->Reset();
    // The model is checked again, since it or this component may have gone during the delay.
    if (_bullet) ObjectsPool::instance().disable_bullet(std::exchange(_bullet, {}).Get(), _code, /*forceDelete=*/false);
    if (!IsDestroyed()) DestroyObject(&GetSceneObject());
}

} // namespace orvanta
