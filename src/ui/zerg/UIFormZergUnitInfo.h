/*
 * Shows the card of a zerg in two ways: in a window that reports when it has opened, and in a
 * panel that slides in and out. The panel takes two view models, one for its motion and one for
 * the card's contents, so either can be replaced without the other.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/zerg/RuzozInfoItemViewModel.h"

namespace orvanta {

class UIFormZergUnitInfo : public UIForm { // the card of a zerg in a window of its own
public:
    UIAction<> FormOpenedEvent;
    void AfterFormOpened() override {
        // The base goes first, so that listeners find its part of the opening already done.
        UIForm::AfterFormOpened();
        InvokeUIAction(FormOpenedEvent);
    }
    BOOST_DESCRIBE_CLASS(UIFormZergUnitInfo, (UIForm), (), (), ())
};

class FormZergUnitInfoPanelViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    Property<ShowInstantly> ShowHideProperty;
    void UpdateStaticData() override {}
    // The callback travels inside the value to the view; nothing here calls it. An empty one is
    // passed when the caller leaves it out.
    void ShowHide(bool show, bool instantly, Callback<void()> callback = {}) {
        ShowHideProperty.SetValue(New<ShowInstantly::element_type>(show, instantly, std::move(callback)));
    }
    BOOST_DESCRIBE_CLASS(FormZergUnitInfoPanelViewModel, (), (ShowHideProperty), (), ())
};

class UIFormZergUnitInfoPanelViewModelHolder : public ViewModelHolder<FormZergUnitInfoPanelViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormZergUnitInfoPanelViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormZergUnitInfoPanel : public UIForm { // The card slides in beside the ziggurat.
public:
    void SetFormViewModel(Ref<FormZergUnitInfoPanelViewModel> model) { _panel->SetViewModel(std::move(model)); }
    void SetZergUnitInfoViewModel(Ref<RuzozInfoItemViewModel> model) { _card->SetViewModel(std::move(model)); }

private:
    // Both handles are described so that reflection can fill them, and the setters above use them
    // unchecked, so they must be set before the first call.
    Handle<UIFormZergUnitInfoPanelViewModelHolder> _panel;
    Handle<RuzozInfoItemViewViewModelHolder> _card;
    BOOST_DESCRIBE_CLASS(UIFormZergUnitInfoPanel, (UIForm), (), (), (_panel, _card))
};

} // namespace orvanta
