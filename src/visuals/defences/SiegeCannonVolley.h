#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class Animator;
class ParticlesPositions;
class AnimatorViewController_OV_Wex;

// The shells of one attack. However late each is fired, all land together, in one explosion.
class SiegeCannonVolley : public Component {
public:
    static constexpr float OFFSET_EXPLOSION = 0.1f;

    void OnFrame() override;
    void OnDisable() override;

    float MaxDist = 6, MinDist = 0, MaxHeight = 8, MinHeight = 1; // The arc grows with the way.
    Vector2 HeightDispersionRange{0, 1};
    std::vector<Handle<orvanta::ParticlesPositions>> ParticlesPositions;
    std::string ExplosionFXName;
    float ExplosionFXTimelenght = 0;

    void Setup(const Vector3& splashCenterPos, float splashRadius, float flightTimeLength, bool isSingleShot);
    void MakeShot(const Vector3& startPosition);

private:
    struct SiegeCannonProjectile {
        Handle<Transform> Place;
        Vector3 Start, End;
        float Height = 0, FiredAt = 0;

        Vector3 At(float share) const;
        uint32_t PlaceID() const { return uint32_t(Place->InstanceId()); }
    };

    void Move(const SiegeCannonProjectile& shell) const;
    void Explode() const;
    void ClearShells();

    Vector3 m_splashCenterPos;
    float m_splashRadius = 0, m_flightTimelenght = 0, m_currentTime = 0;
    bool m_isSingleShot = false, m_needWaitToExplosion = false;
    std::vector<SiegeCannonProjectile> m_projetileList;

    BOOST_DESCRIBE_CLASS(SiegeCannonVolley, (Component),
                         (MaxDist, MinDist, MaxHeight, MinHeight, HeightDispersionRange, ParticlesPositions,
                          ExplosionFXName, ExplosionFXTimelenght),
                         (), ())
};

class SiegeCannonGroundMarker : public Component { // It marks where the shells will land.
public:
    static constexpr int32_t GROUND_MARKER_ANIMATION_INDEX_HIDE = 1;

    void OnDisable() override { _fadeout.Cancel(); }

    Handle<AnimatorViewController_OV_Wex> FadeAnimatorVC;
    Handle<Animator> TargetingAnimator;
    float FadeoutAnimationTime = 0.5f, TargetingAnimationTimeRef = 4;

    void Init(float radius, float lifetime, CancellationToken parentToken);

private:
    RunSlot _fadeout;

    BOOST_DESCRIBE_CLASS(SiegeCannonGroundMarker, (Component),
                         (FadeAnimatorVC, TargetingAnimator, FadeoutAnimationTime, TargetingAnimationTimeRef), (), ())
};

} // namespace orvanta
