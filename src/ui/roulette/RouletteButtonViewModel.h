/*
 * Presents one roulette button: the model's data goes out through bindable properties, and a click
 * comes back as one event for all buttons. The holder and the widget at the end only tie the
 * generic view classes to this view model.
 */
#pragma once

#include "engine/base/Event.h"
#include "ui/roulette/RouletteModels.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

// The button of one roulette.
class RouletteButtonViewModel : public ViewModel<Ref<RouletteButtonModel>>, public IScrollItemData {
public:
    // Shared by all buttons, so a listener tells them apart by the argument.
    inline static Event<RouletteButtonViewModel&> OnRouletteButtonClickedEvent;
    explicit RouletteButtonViewModel(const Ref<RouletteButtonModel>& model) { SetModel(model); }
    ~RouletteButtonViewModel() override;

    Property<std::string> IconId, BackId, TimerText;
    Property<bool> NotificationIsActive;

    std::string Name() const override { return ""; }
    void UpdateStaticData() override;
    void OnClicked() { OnRouletteButtonClickedEvent(*this); }
    // Clears the text when the cooldown is over, so that no old time stays on the button.
    void OnCooldownTimerBecameInThePast(const orvanta::Value&) { TimerText.SetValue(""); }

private:
    BOOST_DESCRIBE_CLASS(RouletteButtonViewModel, (),
                         (IconId, BackId, TimerText, NotificationIsActive, OnClicked, OnCooldownTimerBecameInThePast),
                         (), ())
};

class UIRouletteButtonWidgetViewModelHolder : public ViewModelHolder<RouletteButtonViewModel> {
    BOOST_DESCRIBE_CLASS(UIRouletteButtonWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIRouletteButtonWidget : public UIViewModelScrollItem<RouletteButtonViewModel> {
    BOOST_DESCRIBE_CLASS(UIRouletteButtonWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
