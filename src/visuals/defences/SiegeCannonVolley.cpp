#include "visuals/defences/SiegeCannonVolley.h"

#include "engine/motion/Animator.h"
#include "visuals/animation/EmitPartcleByTransforms.h"
#include "visuals/animation/ParticlesPositions.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

class SiegeCannonExplosion : public Component { // It flashes where each shell has landed.
public:
    Vector3 offsetHit{0, 0.1f, 0};
    Handle<EmitPartcleByTransforms> hitFlashes;
    std::vector<Handle<Transform>> trTargets;

    Task<> Init(std::vector<Vector3> damagePositions) {
        co_await Frame::Next(DestroyToken());
        for (size_t i = 0; i < std::min(damagePositions.size(), trTargets.size()); ++i) {
            trTargets[i]->SetPosition(damagePositions[i] + offsetHit);
            hitFlashes->EmitFromTransform(trTargets[i].Get());
        }
    }

    BOOST_DESCRIBE_CLASS(SiegeCannonExplosion, (Component), (offsetHit, hitFlashes, trTargets), (), ())
};

Vector3 SiegeCannonVolley::SiegeCannonProjectile::At(float share) const {
    return Start + (End - Start) * share + Vector3{0, std::sin(share * Maths::Pi) * Height, 0};
}

void SiegeCannonVolley::Setup(const Vector3& splashCenterPos, float splashRadius, float flightTimeLength,
                              bool isSingleShot) {
    m_splashCenterPos = splashCenterPos;
    m_splashRadius = splashRadius;
    m_flightTimelenght = flightTimeLength;
    m_isSingleShot = isSingleShot;
    m_currentTime = 0;
    m_needWaitToExplosion = true;
}

void SiegeCannonVolley::MakeShot(const Vector3& startPosition) {
    const Vector2 miss = m_isSingleShot ? Vector2() : Random::InsideUnitCircle() * m_splashRadius * 0.75f;
    const Vector3 end = m_splashCenterPos + Vector3{miss.x, 0, miss.y};
    const float farness = MinDist == MaxDist ? 0 : (Length(end - startPosition) - MinDist) / (MaxDist - MinDist);
    const float height = Maths::Lerp(MinHeight, MaxHeight, farness) + RandomIn(HeightDispersionRange);
    Transform& place = SceneObject::Create("SiegeCannonProjectile(generated)").GetTransform();
    place.SetParent(&GetTransform(), /*keepWorld=*/true);
    const SiegeCannonProjectile& shell =
        m_projetileList.emplace_back(SiegeCannonProjectile{&place, startPosition, end, height, m_currentTime});
    Move(shell);
    for (const auto& trail : ParticlesPositions) trail->AddPlace(&place, shell.PlaceID(), /*withEmit=*/true);
}

void SiegeCannonVolley::Move(const SiegeCannonProjectile& shell) const {
    const float flight = m_flightTimelenght - shell.FiredAt;
    const float share = flight > 0 ? (m_currentTime - shell.FiredAt) / flight : 1;
    shell.Place->SetPositionAndRotation(shell.At(share), LookRotation(shell.At(share) - shell.At(share - 0.01f)));
}

void SiegeCannonVolley::OnFrame() {
    m_currentTime += Time::Delta();
    if (m_currentTime < m_flightTimelenght) {
        for (const SiegeCannonProjectile& shell : m_projetileList) Move(shell);
        return;
    }
    if (std::exchange(m_needWaitToExplosion, false)) Explode();
    ClearShells();
}

void SiegeCannonVolley::Explode() const {
    std::vector<Vector3> hits;
    for (const SiegeCannonProjectile& shell : m_projetileList) hits.push_back(shell.End);
    const auto flash = [hits](Handle<SceneObject> made) {
        if (auto* explosion = made ? made->GetComponent<SiegeCannonExplosion>() : nullptr)
            explosion->Init(hits).Forget();
    };
    PooledEffect{.Code = ExplosionFXName,
                 .Position = m_splashCenterPos + Vector3{0, OFFSET_EXPLOSION, 0},
                 .TargetId = InstanceId(),
                 .Seconds = ExplosionFXTimelenght,
                 .OnShown = flash}
        .Show();
}

void SiegeCannonVolley::ClearShells() {
    for (const SiegeCannonProjectile& shell : std::exchange(m_projetileList, {})) {
        if (!shell.Place) continue;
        for (const auto& trail : ParticlesPositions) trail->RemovePlace(shell.PlaceID(), /*withCleanup=*/true);
        DestroyObject(Handle<SceneObject>(&shell.Place->GetSceneObject()));
    }
}

void SiegeCannonVolley::OnDisable() {
    m_needWaitToExplosion = false;
    ClearShells();
    for (const auto& trail : ParticlesPositions) trail->Clear();
}

void SiegeCannonGroundMarker::Init(float radius, float lifetime, CancellationToken parentToken) {
    if (TargetingAnimator) TargetingAnimator->SetSpeed(lifetime / TargetingAnimationTimeRef);
    After(lifetime - FadeoutAnimationTime, _fadeout.Restart({parentToken}),
          [fade = FadeAnimatorVC] { PlayState(fade, GROUND_MARKER_ANIMATION_INDEX_HIDE); });
}

static const AllRegistered<SiegeCannonVolley, SiegeCannonGroundMarker, SiegeCannonExplosion> registered;

} // namespace orvanta
