/*
 * Describes one button in the scrolling list of micro passes and reports clicks on it. The model
 * pairs the pass's button data with the selection, and UpdateStaticData turns it into the
 * properties a view can bind to. A click leaves through one static event that carries the pass's
 * code. The holder and the widget at the end only give the templates concrete types.
 */
#pragma once

#include "engine/base/Event.h"
#include "ui/micropass/MicroPassModels.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

struct MicroPassButtonModel {
    Ref<MicroPassButton> Button;
    bool IsSelected = false; // the pass that is shown
};

// It switches the window to its pass.
class MicroPassFormButtonViewModel : public ViewModel<MicroPassButtonModel>, public IScrollItemData {
public:
    // It is shared by all buttons, so one subscription hears every click and the code tells the
    // passes apart.
    inline static Event<int32_t> OnMicroPassButtonClicked; // the pass's code
    MicroPassFormButtonViewModel();
    explicit MicroPassFormButtonViewModel(MicroPassButtonModel model) { SetModel(std::move(model)); }
    ~MicroPassFormButtonViewModel() override;

    Property<std::string> Title, Icon, Background, Timer, AvailableRewardsCount;
    Property<bool> ShowAvailableRewardsCount, IsSelected;

    std::string Name() const override { return std::to_string(Code()); }
    // Without a button the code is 0 and the name "0". A button that is there must have its
    // MicroPass set.
    int32_t Code() const { return Model.Button ? Model.Button->MicroPass->Code : 0; }
    void UpdateStaticData() override;
    void OnClicked() { OnMicroPassButtonClicked(Code()); }
    // The value that comes with the call isn't needed: the call itself says that the time has run
    // out.
    void OnCooldownTimerBecameInThePast(const orvanta::Value&) { SetIsOverToTimerText(); }
    void SetIsOverToTimerText();

private:
    BOOST_DESCRIBE_CLASS(MicroPassFormButtonViewModel, (),
                         (Title, Icon, Background, Timer, AvailableRewardsCount, ShowAvailableRewardsCount, IsSelected,
                          OnClicked, OnCooldownTimerBecameInThePast),
                         (), ())
};

class MicroPassButtonViewModelHolder : public ViewModelHolder<MicroPassFormButtonViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassButtonViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIMicroPassButtonWidget : public UIViewModelScrollItem<MicroPassFormButtonViewModel> {
    BOOST_DESCRIBE_CLASS(UIMicroPassButtonWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
