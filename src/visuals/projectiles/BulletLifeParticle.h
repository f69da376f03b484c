#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/particles/Particles.h"

namespace orvanta {

class AttackerBattleMapObject;

class BulletLifeParticle : public Component { // all bullets of a fast weapon, as the particles of one system
public:
    ~BulletLifeParticle() override;
    void OnFrame() override;

    void Initialize(int32_t code, AttackerBattleMapObject* owner);
    void AddBullet(int64_t delay, int64_t at, const Vector3& currentPosition, Transform* shotTransform,
                   const Vector3& destination, Transform* targetTransform);
    void Release(); // gives the model back
    void Clear();   // and ends its own object

private:
    struct BulletInfo {
        int64_t _createAt = 0, _at = 0;
        Vector3 _currentPosition, _destination; // its start and its end
        Handle<Transform> _shotTransform, _targetTransform;
    };

    void CreateBullet(BulletInfo info);
    Particle ParticleOf(const BulletInfo& info, int64_t now) const;

    int32_t m_code = -1;
    Handle<AttackerBattleMapObject> m_owner;
    float m_bulletSpeedMul = 0;
    bool m_particleInited = false;
    Particle m_referenceParticle;
    Handle<SceneObject> m_bulletParticleSystemObj;
    Handle<ParticleSystem> m_particleSystem;
    std::vector<BulletInfo> m_bulletQueue, m_activeBullet;
    std::vector<Particle> _particles;

    BOOST_DESCRIBE_CLASS(BulletLifeParticle, (Component), (), (), ())
};

} // namespace orvanta
