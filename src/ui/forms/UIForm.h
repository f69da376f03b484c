#pragma once

#include "engine/motion/Animator.h"
#include "ui/forms/UIBase.h"
#include "ui/mvvm/IViewModel.h"

namespace orvanta {

class ViewModelHolderBase;

// The base of every screen and window. Its object starts deactivated; the proxy that made it shows and hides it.
// An animator is optional: it has the states "Idle" (shown) and "Hide" (hidden), the triggers "Show" and "Hide", and
// its animations end with events that call EnableForm and DisableForm. Without one, a form is in every state at once.
class UIForm : public UIBase, public IViewModel {
public:
    static constexpr std::string_view ANIMATOR_IDLE_STATE_NAME = "Idle", ANIMATOR_HIDE_STATE_NAME = "Hide";
    static constexpr std::string_view SHOW_TRIGGER_NAME = "Show", HIDE_TRIGGER_NAME = "Hide";
    static constexpr float OutOffScreenPositionChange = -100000;

    inline static Event<UIForm&> OnFormOpened, OnFormClosed;
    inline static Event<bool> OnShowHideByOutOffScreenEvent;
    static void ShowHideExistingFormsByOutOffScreen(bool show); // a clear view of the map, and back

    UIForm();
    ~UIForm() override;
    // Who overrides one of these calls it.
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;
    void MakeDefaultParts() override; // a panel around its contents

    Handle<Animator> FormAnimator;
    bool IgnoreShowHideByOutOffScreen = false;

    void BeginShow();                     // of an object just activated; the broadcast comes now, not at the end
    Task<> Hide(CancellationToken token); // a cancelled one leaves the object active
    // Cancellation ends the wait without an error.
    Task<> WaitOpenAnimation(CancellationToken token);
    void EnableForm();  // the show animation is over
    void DisableForm(); // the hide animation is over
    virtual void FormOpened();
    virtual void FormClosed();

    ViewModelHolderBase* ViewModelHolder();
    void SetViewModel(Ref<IViewModel> viewModel, bool ifNotSetYet = false, bool withoutOnModelChangedEvent = false);
    void RefreshViewModel();
    void UpdateStaticData() override {}

    void EnableOverlayPartsUpdate();
    void DisableOverlayPartsUpdate();
    void RemoveAnimator();
    void ControlSafeAreaIgnoreItems();
    bool OutOffScreen() const { return _outOffScreen; }
    bool IsIdleState() const { return IsInState(ANIMATOR_IDLE_STATE_NAME); }
    bool IsHideState() const { return IsInState(ANIMATOR_HIDE_STATE_NAME); }

protected:
    bool IsFormDestroyed() const { return !_go || _go->IsEnding(); }
    void OnAction(const Callback<void(UIForm&)>& action) { action(*this); }
    template <class T> static void SetShown(const Handle<T>& part, bool shown) { // nothing happens when it has none
        if constexpr (std::is_same_v<T, SceneObject>) {
            if (part) part->SetActive(shown);
        } else {
            if (part) part->GetSceneObject().SetActive(shown);
        }
    }
    virtual void AfterFormOpened(); // fully shown
    virtual void AfterFormClosed() {}
    virtual void ShowHideByOutOffScreenHandler(bool show);

private:
    bool IsAnimatorUsable() const { // one without states would never arrive anywhere
        return FormAnimator && FormAnimator->Enabled() && FormAnimator->Controller();
    }
    bool IsShown() const;
    bool IsInState(std::string_view name) const;
    void UpdateOverlayParts(bool everyFrame);

    Handle<SceneObject> _go;
    Handle<ViewModelHolderBase> viewModelHolder;
    std::optional<int32_t> _state; // in which its animator rested
    std::optional<Vector2> _initialFormPosition;
    int32_t _shows = 0; // a hide that is overtaken by one ends
    bool setFormAsViewModelToHolder = false;
    bool _openAnimationPlaying = false, _awakeCompleted = false, _outOffScreen = false;
    BOOST_DESCRIBE_CLASS(UIForm, (UIBase), (FormAnimator, IgnoreShowHideByOutOffScreen, EnableForm, DisableForm), (),
                         (setFormAsViewModelToHolder))
};

} // namespace orvanta
