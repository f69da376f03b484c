#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class MapObject;
class ModelMovementAlgorithm;

// One bullet of an attacker. It goes by the battle's clock, so it lands with the damage at any speed of a replay.
class BulletLife : public Component {
public:
    BulletLife();
    ~BulletLife() override;
    void OnFrame() override;

    static inline Event<const std::string&> PlaySoundEvent; // for the list of what a battle needs

    void Initialize(int64_t delay, int64_t at, int32_t code, const Vector3& position, Transform* shotTransform,
                    const Vector3& destination, Ref<ModelMovementAlgorithm> movementAlgorithm,
                    Transform* targetTransform, MapObject* owner);
    static std::string SoundOf(int32_t code);

private:
    Vector3 GetTargetPosition() const;
    Vector3 GetShotPosition() const;
    bool HasArrived() const;
    void CreateBullet();
    void SetupBullet(SceneObject& bullet);
    void MoveBullet();
    Task<> DestroyBullet();

    int64_t _createAt = 0, _at = 0;
    int32_t _code = 0;
    Vector3 _currentPosition, _destination; // the second counts while the target is not shown
    Ref<ModelMovementAlgorithm> _movementAlgorithm;
    Handle<Transform> _targetTransform, _shotTransform;
    Handle<MapObject> _owner;
    Handle<SceneObject> _bullet;
    float _minDistance = 0; // squared
    bool _destroyed = false, _requested = false;

    BOOST_DESCRIBE_CLASS(BulletLife, (Component), (), (), ())
};

} // namespace orvanta
