#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "ui/forms/UIActions.h"
#include "ui/micropass/MicroPassModels.h"
#include "ui/mvvm/views/ImageViews.h"

namespace orvanta {

enum class MicroPassButtonStyles : int32_t { magenta, cyan, green, yellow, red, blue, bluePurple, purple, orange };
BOOST_DESCRIBE_ENUM(MicroPassButtonStyles, magenta, cyan, green, yellow, red, blue, bluePurple, purple, orange)
std::string MicroPassStyleNamed(std::string_view backType); // Any other name stands for the first one.

class MicroPassStyleView : public PartView<std::string, Image> { // the colour of a pass on its buttons
    void Show(Image& image, const std::string& style) override;
    BOOST_DESCRIBE_CLASS(MicroPassStyleView, (ValueView), (), (), ())
};

class MicroPassButtonViewModel : public ViewModel<Ref<MicroPassButton>> { // one pass on the button of the HUD
public:
    explicit MicroPassButtonViewModel(const Ref<MicroPassButton>& pass) { SetModel(pass); }
    ~MicroPassButtonViewModel() override;
    Property<std::string> IconId, BackId, AvailableRewardsCount, CooldownTextProperty, ClaimTextProperty;
    Property<bool> AvailableRewardsCounterVisibility, CooldownPanelVisibility, ClaimPanelVisibility;

    void UpdateStaticData() override;
    void OnTimeBecameInThePast(const orvanta::Value&);

private:
    BOOST_DESCRIBE_CLASS(MicroPassButtonViewModel, (),
                         (IconId, BackId, AvailableRewardsCount, CooldownTextProperty, ClaimTextProperty,
                          AvailableRewardsCounterVisibility, CooldownPanelVisibility, ClaimPanelVisibility,
                          OnTimeBecameInThePast),
                         (), ())
};

class MicroPassButtonHolder : public ViewModelHolder<MicroPassButtonViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassButtonHolder, (ViewModelHolderBase), (), (), ())
};

// The one button of the HUD for all micro passes. It shows them in turn.
class MicroPassesButtonsViewModel : public ViewModel<Ref<MicroPassesModel>> {
public:
    explicit MicroPassesButtonsViewModel(CancellationToken token) : _token(std::move(token)) {}
    ~MicroPassesButtonsViewModel() override;
    UIAction<> OnClickEvent; // Its parameter is the code of the pass.
    Property<Ref<IViewModel>> ButtonViewModel;
    Property<Ref<AlphaWithScaleData>> ShowHideButtonProperty;
    Property<bool> ButtonEnabled;

    void UpdateStaticData() override;
    void OnClick();
    void Dispose() { _cycle.Cancel(); }

private:
    static constexpr float AnimationDuration = 0.5f, AnimationDelay = 5; // seconds
    // Behind the last one when it is gone.
    size_t PlaceOfShown() const;
    void ShowPass(size_t place);
    void Fade(bool shown, bool instantly);
    Task<> ShowInTurn(CancellationToken token);

    const CancellationToken _token;
    RunSlot _cycle;
    bool _isCycling = false;
    int32_t _shownCode = 0;
    BOOST_DESCRIBE_CLASS(MicroPassesButtonsViewModel, (),
                         (ButtonViewModel, ShowHideButtonProperty, ButtonEnabled, OnClick), (), ())
};

class FormMicroPassButtonViewModelHolder : public ViewModelHolder<MicroPassesButtonsViewModel> {
    BOOST_DESCRIBE_CLASS(FormMicroPassButtonViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
