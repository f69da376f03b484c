/*
 * Declares the window that compares the lines of the pass, with the view models, holders and
 * widget that connect it to the scene. OrvantaPassInfoModel brings the lines as ready view models,
 * and the window's view model hands them to its scroll list. A click on a line leaves through the
 * static OnClickEvent with the model of that line, while closing goes through OnCloseEvent of the
 * window's own view model.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/pass/OrvantaPassActivateModels.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

// One line of the pass, with the button that activates it. The golden one has its promotion on the left, the diamond
// one on the right.
class OrvantaPassActivateWidgetViewModel : public ViewModel<Ref<OrvantaPassActivateWidgetModel>>,
                                           public IScrollItemData {
public:
    // Name and UpdateStaticData read Model without a null check, so a line needs a real model from
    // the start.
    explicit OrvantaPassActivateWidgetViewModel(const Ref<OrvantaPassActivateWidgetModel>& model) { SetModel(model); }
    ~OrvantaPassActivateWidgetViewModel() override;
    // Shared by all lines: a listener subscribes once and tells the lines apart by the model it
    // receives.
    inline static Event<const Ref<OrvantaPassActivateWidgetModel>&> OnClickEvent, PromoPassEnded;

    Property<std::string> BigIcon, SmallIcon, TokenIcon;
    Property<Ref<IViewModel>> ActionButton;
    Property<std::string> TextStyle, Description, TokensText, BoughtText, LockedReasonText;
    Property<bool> ByTokens, WithEffect, HasBought, ShowLockedReason;
    Property<std::string> Till, LeftTitle, RightTitle;
    Property<bool> LeftRedRibbon, RightRedRibbon;

    void UpdateStaticData() override;
    std::string Name() const override { return std::string(NameOf(Model->PassType)); }
    void OnClick() { OnClickEvent(Model); }
    // The argument is ignored; the call itself means that the time of the promotion has run out.
    void OnTimeBecameInThePast(const orvanta::Value& text);

private:
    void ShowPromo();
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateWidgetViewModel, (),
                         (BigIcon, SmallIcon, TokenIcon, ActionButton, TextStyle, Description, TokensText, BoughtText,
                          LockedReasonText, ByTokens, WithEffect, HasBought, ShowLockedReason, Till, LeftTitle,
                          RightTitle, LeftRedRibbon, RightRedRibbon, OnClick, OnTimeBecameInThePast),
                         (), ())
};

class OrvantaPassActivateWidgetViewModelHolder : public ViewModelHolder<OrvantaPassActivateWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class OrvantaPassActivateWidget : public UIViewModelScrollItem<OrvantaPassActivateWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateWidget, (UIScrollItem), (), (), ())
};

struct OrvantaPassInfoModel {
    std::string LeftTime;
    Label Title;
    // These are view models, not plain models, so whoever fills this struct first builds each line
    // from its model.
    std::vector<Ref<OrvantaPassActivateWidgetViewModel>> Passes;
};

class OrvantaPassActivateViewModel : public ViewModel<OrvantaPassInfoModel> {
public:
    ~OrvantaPassActivateViewModel() override;
    UIAction<> OnCloseEvent;
    Property<std::string> Title, LeftTime;
    ScrollItemDataViewList<OrvantaPassActivateWidgetViewModel> Passes;
    void UpdateStaticData() override;
    // Passes this view model along as the source of the event.
    void OnClick() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }

private:
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateViewModel, (), (Title, LeftTime, Passes, OnClick), (), ())
};

class OrvantaPassActivateViewModelHolder : public ViewModelHolder<OrvantaPassActivateViewModel> {
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormOrvantaPassActivate : public UIForm { // It compares the lines of the pass.
    BOOST_DESCRIBE_CLASS(UIFormOrvantaPassActivate, (UIForm), (), (), ())
};

} // namespace orvanta
