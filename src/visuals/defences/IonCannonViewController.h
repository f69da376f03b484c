#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class Animation;

// It folds up without a charge, and rises against flyers. While it attacks, its beam follows the target.
class IonCannonViewController : public BuildingViewController {
public:
    enum class ATTACK_TYPE_ENUM : int32_t { DISABLE = 0, GROUND_ONLY = 1, GROUND_AND_AIR = 2 };
    static constexpr float SHOT_TIME = 0.25f;

    ~IonCannonViewController() override;
    void OnFrame() override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackContinuousffectsImpl() override;
    void StopAttackContinuousffectsImpl() override;

    Handle<SceneObject> AnimationRootObject, DamageEffect;
    float PrepareAnimationTimeInSec = 0.5f, GunRollbackAmplitude = 1;
    Handle<Transform> HRotate, VRotate;
    std::vector<Handle<Transform>> StvolTransformArr; // the barrels
    std::vector<Handle<SceneObject>> ParticleObjArr;  // the beam
    AnimationCurve GunRollbackOffsetCurve;

    void SetChargeValue(ATTACK_TYPE_ENUM attackType, bool smooth);

private:
    Animation* Player() const;
    void Pose(std::string_view clip, bool atEnd) const;
    void ChangeMode(ATTACK_TYPE_ENUM from, ATTACK_TYPE_ENUM to, bool smooth);
    Task<> ChangeModeSmoothly(ATTACK_TYPE_ENUM from, CancellationToken token);
    void AimBeam(const Vector3& target);
    void PumpBarrels(float phase);

    ATTACK_TYPE_ENUM m_currentAttackType = ATTACK_TYPE_ENUM::GROUND_ONLY;
    RunSlot _change;
    bool m_isAttackNow = false, _aims = false;
    float m_currentGunRollbackAnimationTime = 0;

    BOOST_DESCRIBE_CLASS(IonCannonViewController, (BuildingViewController),
                         (AnimationRootObject, DamageEffect, PrepareAnimationTimeInSec, GunRollbackAmplitude, HRotate,
                          VRotate, StvolTransformArr, ParticleObjArr, GunRollbackOffsetCurve),
                         (), ())
};

} // namespace orvanta
