/*
 * Declares the raven's view, whose rage and death flags decide how it looks. Enabling the view
 * plays the wings that match the flags, and disabling it clears them, so a view enabled again
 * starts calm and alive. Attacks and the fall after death run in two task slots, which release
 * cancels.
 */
#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

// The raven changes its shape in a rage, and shoots red instead of blue. On a card it does so to and fro.
class RavenViewController : public UnitViewControllerBase {
public:
    ~RavenViewController() override;
    void OnEnable() override { UpdateWings(); }
    // The flags are written directly, so neither the sound nor the animation of a rage's end is
    // played.
    void OnDisable() override { m_isTransformationStateNow = _isDeath = false; }
    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackRepeatableEffectsImpl() override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;

    int32_t IndexAttackLeft = 0; // the animation of every second attack
    Handle<AnimatorViewController_OV_Wex> WingsAnimatorVC;
    Handle<SceneObject> BlinkObj;
    Handle<Transform> StartShootTransform;
    Handle<VfxInstantiatePropertiesHolder> HitVfxPropHolder_Blue, HitVfxPropHolder_Red, MuzzleVfxPropHolder_Blue,
        MuzzleVfxPropHolder_Red, ShotVfxPropHolder_Blue, ShotVfxPropHolder_Red;

    void SetTransformationState(bool enable);
    // It is the one method in the class description, so it can be found there by name.
    void OnBlinkAnimationComplite();

private:
    void UpdateWings();
    Task<> AttackTask(CancellationToken token);
    Task<> DestroyTaskCts(CancellationToken token);

    bool _attackTriger = false, m_isTransformationStateNow = false, _isDeath = false;
    // Attacks since the rage began; each new rage sets it back to 0.
    int32_t m_rageAttackCounter = 0;
    float m_currentStateTime = 0;
    RunSlot _attackTask, _destroyTask;
    CancellationToken _attackToken; // Attacks that overlap share it.
    // They belong to the logic object and are null if there is none, so they are tested before
    // use.
    Handle<Transform> _objectTransform, _basicTransform;
    // Holds a useful value only if _basicTransform was found at instantiation.
    Vector3 _saveBasicTransformLocalPos;

    BOOST_DESCRIBE_CLASS(RavenViewController, (UnitViewControllerBase),
                         (IndexAttackLeft, WingsAnimatorVC, BlinkObj, StartShootTransform, HitVfxPropHolder_Blue,
                          HitVfxPropHolder_Red, MuzzleVfxPropHolder_Blue, MuzzleVfxPropHolder_Red,
                          ShotVfxPropHolder_Blue, ShotVfxPropHolder_Red, OnBlinkAnimationComplite),
                         (), ())
};

} // namespace orvanta
