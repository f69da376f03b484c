#pragma once

#include "ui/rewards/GuiVfxEffectController.h"

namespace orvanta {

class Animator;

// What the full-screen effects share: one run at a time, which ends, and is reported once, when the object is
// deactivated. The canvases below it are bound to the interface's camera, but for those that stand in a scene.
class GuiVfxEffectBase : public Component, public IGuiVfxEffect {
public:
    ~GuiVfxEffectBase() override;
    void OnCreate() override;
    void OnDisable() override;

    // An effect's animator plays the state that "Switch" names when "DO" is fired.
    Handle<orvanta::Animator> Animator;
    int32_t SwitchShowInt = 0, SwitchHideInt = 10;

    void ShowEffect(Ref<RefCounted> parameters, Callback<void(IGuiVfxEffect&)> completed) final;
    void StopEffect() override { Stop(); }
    bool IsRunning() const final { return _isRunning; }
    Transform* EffectTransform() const final { return &GetTransform(); }
    void Stop();

protected:
    // Keeps the record. False: it is a wrong one.
    virtual bool Accept(const Ref<RefCounted>& parameters) = 0;
    virtual void Play() = 0;      // The object is active by now.
    virtual void ResetEffect() {} // It undoes what Play did, before the end is reported.
    virtual void OnCompleted() {}

    bool AnimatorIsOk() const;
    // False: there is no usable animator.
    bool PlayState(int32_t state);
    CancellationToken RestartRun() { return _run.Restart({DestroyToken()}); } // The end of the effect cancels it.
    Task<> StopAfter(float seconds);

private:
    void Complete();

    Callback<void(IGuiVfxEffect&)> _completedCallback;
    RunSlot _run;
    bool _isRunning = false;
    BOOST_DESCRIBE_CLASS(GuiVfxEffectBase, (Component), (Animator, SwitchShowInt, SwitchHideInt, Stop), (), ())
};

} // namespace orvanta
