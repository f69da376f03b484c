/*
 * Defines the bomb views in two layers: a common base that carries the pending animation, and a
 * view that owns the objects and the animator. Callers reach the unhide step through the helper,
 * which accepts any view of the common base.
 */
#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Animator;

class BombEffectsCommonControllerBase : public EffectsControllerBase {
public:
    // NONE must stay 0, because OnFrame resets the field with an empty initialiser.
    enum class PLAY_ANIMATOR_ENUM : int32_t { NONE = 0, PLAY_ATTACK, PLAY_UNHIDE };
    BOOST_DESCRIBE_NESTED_ENUM(PLAY_ANIMATOR_ENUM, NONE, PLAY_ATTACK, PLAY_UNHIDE)

    ~BombEffectsCommonControllerBase() override;

    // Does nothing by default, so a view without an unhide animation need not override it.
    virtual void StartUnhideImp() {}

protected:
    PLAY_ANIMATOR_ENUM m_needPlayAnimationState = PLAY_ANIMATOR_ENUM::NONE; // waits until the animator is ready

    BOOST_DESCRIBE_CLASS(BombEffectsCommonControllerBase, (EffectsControllerBase), (), (), ())
};

class BombEffectsControllerBase : public BombEffectsCommonControllerBase { // the view of a mine or trap
public:
    ~BombEffectsControllerBase() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnEnterActivationStateImpl() override;
    void StartUnhideImp() override;

    std::vector<Handle<SceneObject>> ActivationObjArray; // shown while the bomb is active
    Handle<Animator> BombAnimator;

protected:
    // Hooks for subclasses: UpdateImpl runs at the end of every OnFrame, even with no animator or
    // request.
    virtual void UpdateImpl() {}
    virtual void OnDisableImpl() {}

    BOOST_DESCRIBE_CLASS(BombEffectsControllerBase, (BombEffectsCommonControllerBase),
                         (ActivationObjArray, BombAnimator), (), ())
};

class BombEffectsControllerBaseHelper {
public:
    // A null view is ignored, so callers can pass the result of a lookup directly.
    static void StartUnhide(BombEffectsCommonControllerBase* view) {
        if (view) view->StartUnhideImp();
    }
};

} // namespace orvanta
