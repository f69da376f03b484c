/*
 * Declares a box of the inventory in three layers: the model with its plain data, the view model
 * with the properties that views bind to, and the row that shows it in a deck. The row sends its
 * clicks through static events and opens nothing itself.
 */
#pragma once

#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

class UIContainerWidgetModel : public RefCounted { // the player's boxes of one kind
public:
    std::string IconName, BoxId;
    int32_t Count = 0, ContainersToOpen = 0; // owned; opened by one click on "all"
    Label BottomText, Name;
    Ref<UIButtonModel> OpenAllButton, OpenOneButton;
    bool IsPreview = false;
    BOOST_DESCRIBE_CLASS(UIContainerWidgetModel, (),
                         (IconName, BoxId, Count, ContainersToOpen, BottomText, Name, OpenAllButton, OpenOneButton,
                          IsPreview),
                         (), ())
};

// It is scroll data as well as a view model, so a deck can carry it as it is and the row gets it
// back by a cast in Refresh.
class UIContainerWidgetViewModel : public ViewModel<Ref<UIContainerWidgetModel>>, public IScrollItemData {
public:
    UIContainerWidgetViewModel();
    explicit UIContainerWidgetViewModel(const Ref<UIContainerWidgetModel>& model);
    ~UIContainerWidgetViewModel() override;
    Property<std::string> ContainerIcon, BoxName, ContainersCount;
    Property<Ref<UIButtonViewModel>> OpenAllBtn, OpenOneBtn;
    // Copied from the model in UpdateStaticData, and 0 before that.
    int32_t ContainersToOpenCount = 0;

    std::string Name() const override { return {}; }
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(UIContainerWidgetViewModel, (),
                         (ContainerIcon, BoxName, ContainersCount, OpenAllBtn, OpenOneBtn), (), ())
};

class UIContainerWidgetViewModelHolder : public ViewModelHolder<UIContainerWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIContainerWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIContainerWidget : public UIScrollItem { // a row of the inventory's boxes
public:
    ~UIContainerWidget() override;
    // The events are shared by all rows, so the id is what tells a listener which box was meant.
    inline static Event<const std::string&> OpenOneContainerEvent, OnInfoClickEvent; // the box's id
    inline static Event<const std::string&, int32_t> OpenAllContainersEvent;
    // Carries the model and the transform of the clicked row, so that a listener can place
    // something at the row.
    inline static Event<const Ref<UIContainerWidgetModel>&, Transform*> OnWidgetClickEvent;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnOpenOneClick();
    void OnOpenAllClick();
    void OnInfoClick();
    void OnWidgetClick();

private:
    // Null until Refresh has received a box, which is why the click handlers test it.
    Ref<UIContainerWidgetViewModel> _viewModel;
    BOOST_DESCRIBE_CLASS(UIContainerWidget, (UIScrollItem),
                         (OnOpenOneClick, OnOpenAllClick, OnInfoClick, OnWidgetClick), (), ())
};

} // namespace orvanta
