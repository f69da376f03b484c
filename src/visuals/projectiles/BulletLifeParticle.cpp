/*
 * Shows many bullets of one kind as particles of a single pooled system instead of a model for
 * each. Initialize must come first, as AddBullet does nothing without the system. A delayed bullet
 * waits in a queue, then joins the active list, from which OnFrame rebuilds the particles by the
 * server clock until each bullet's time is over.
 */
#include "visuals/projectiles/BulletLifeParticle.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/projectiles/BulletLife.h"

namespace orvanta {

static const Registered<BulletLifeParticle> registered;

BulletLifeParticle::~BulletLifeParticle() = default;

void BulletLifeParticle::Initialize(int32_t code, AttackerBattleMapObject* owner) {
    if (std::exchange(m_particleInited, true)) return;
    m_owner = owner;
    m_code = code;
    m_bulletParticleSystemObj = ObjectsPool::instance().request_bullet_instance(code, "1", {}, {});
    if (!m_bulletParticleSystemObj) return;
    if (const auto* tuning = m_bulletParticleSystemObj->GetComponent<ObjectPropertiesCommon>())
        m_bulletSpeedMul = tuning->BulletSpeedCoeff;
    m_particleSystem = m_bulletParticleSystemObj->GetComponent<ParticleSystem>();
    if (!m_particleSystem) return;
    // One particle is emitted just to be read as the template that ParticleOf copies, then cleared
    // so that it does not show.
    m_particleSystem->Emit(1);
    m_particleSystem->GetParticles({&m_referenceParticle, 1});
    m_particleSystem->Clear();
}

void BulletLifeParticle::AddBullet(int64_t delay, int64_t at, const Vector3& currentPosition, Transform* shotTransform,
                                   const Vector3& destination, Transform* targetTransform) {
    if (!m_particleSystem) return;
    const int64_t start = StaticDependenciesHolder::SyncQueue->ServerTime() + delay;
    // A larger coefficient shortens the flight: 0.25 with 1000 between start and `at` leaves 750.
    const int64_t lifeTime = Maths::ToLong(Maths::Clamp01(1 - m_bulletSpeedMul) * float(at - start));
    const BulletInfo info{start, start + lifeTime, currentPosition, destination, shotTransform, targetTransform};
    if (delay <= 0)
        CreateBullet(info);
    else
        m_bulletQueue.push_back(info);
}

void BulletLifeParticle::CreateBullet(BulletInfo info) {
    // The start is taken from the muzzle at the moment of firing and stays fixed for the rest of
    // the flight.
    if (info._shotTransform) info._currentPosition = info._shotTransform->Position();
    MasterAudioHelper::Play3DSound(BulletLife::SoundOf(m_code), info._currentPosition);
    m_activeBullet.push_back(std::move(info));
}

void BulletLifeParticle::OnFrame() {
    if (!m_particleSystem || (m_bulletQueue.empty() && m_activeBullet.empty())) return;
    const int64_t now = StaticDependenciesHolder::SyncQueue->ServerTime();
    // A queued bullet whose end has passed as well is not created; the erase below drops it
    // without sound or effect.
    for (const BulletInfo& info : m_bulletQueue)
        if (info._createAt <= now && info._at > now) CreateBullet(info);
    std::erase_if(m_bulletQueue, [now](const BulletInfo& info) { return info._createAt <= now; });

    _particles.clear();
    for (const BulletInfo& info : m_activeBullet) {
        if (info._at >= now)
            _particles.push_back(ParticleOf(info, now));
        else if (m_owner)
            m_owner->InstantiateDamageEffectAnyway(/*useInPos=*/true, info._destination, info._targetTransform.Get(),
                                                   false);
    }
    // The condition is the exact opposite of the one that draws, with the same `now`, so each
    // finished bullet gives its effect once and is gone.
    std::erase_if(m_activeBullet, [now](const BulletInfo& info) { return info._at < now; });
    // An empty list is passed on too, which takes the last particles off the screen before the
    // early return above begins to skip frames.
    m_particleSystem->SetParticles(_particles);
}

Particle BulletLifeParticle::ParticleOf(const BulletInfo& info, int64_t now) const {
    Particle particle = m_referenceParticle;
    const int64_t lifeTime = info._at - info._createAt;
    // A bullet made at 1000 that ends at 1750 is at 0.4 of its way at 1300. With no lifetime it
    // stands at the destination, which avoids a division by zero.
    particle.Position = Lerp(info._currentPosition, info._destination,
                             lifeTime > 0 ? float(now - info._createAt) / float(lifeTime) : 1);
    ToAngleAxis(LookRotation(info._destination - info._currentPosition), particle.Rotation3D.z,
                particle.AxisOfRotation);
    return particle;
}

void BulletLifeParticle::Release() {
    if (!m_bulletParticleSystemObj) return;
    // Emptying the handle makes later AddBullet and OnFrame calls return early. The system is
    // cleared and rewound so that its next user in the pool does not start with old particles.
    if (ParticleSystem* particles = std::exchange(m_particleSystem, {}).Get()) {
        particles->Clear();
        particles->SetTime(0);
    }
    ObjectsPool::instance().disable_bullet(std::exchange(m_bulletParticleSystemObj, {}).Get(), m_code,
                                           /*forceDelete=*/false);
}

void BulletLifeParticle::Clear() {
    Release();
    DestroyObject(&GetSceneObject());
}

} // namespace orvanta
