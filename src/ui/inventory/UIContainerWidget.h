#pragma once

#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

class UIContainerWidgetModel : public RefCounted {
public:
    std::string IconName, BoxId;
    // The first counts what the player owns, the second what one click on "all" opens.
    int32_t Count = 0, ContainersToOpen = 0;
    Label BottomText, Name;
    Ref<UIButtonModel> OpenAllButton, OpenOneButton;
    bool IsPreview = false;
    BOOST_DESCRIBE_CLASS(UIContainerWidgetModel, (),
                         (IconName, BoxId, Count, ContainersToOpen, BottomText, Name, OpenAllButton, OpenOneButton,
                          IsPreview),
                         (), ())
};

class UIContainerWidgetViewModel : public ViewModel<Ref<UIContainerWidgetModel>>, public IScrollItemData {
public:
    UIContainerWidgetViewModel();
    explicit UIContainerWidgetViewModel(const Ref<UIContainerWidgetModel>& model);
    ~UIContainerWidgetViewModel() override;
    Property<std::string> ContainerIcon, BoxName, ContainersCount;
    Property<Ref<UIButtonViewModel>> OpenAllBtn, OpenOneBtn;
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

class UIContainerWidget : public UIScrollItem {
public:
    ~UIContainerWidget() override;
    // Both give the id of the box.
    inline static Event<const std::string&> OpenOneContainerEvent, OnInfoClickEvent;
    inline static Event<const std::string&, int32_t> OpenAllContainersEvent;
    inline static Event<const Ref<UIContainerWidgetModel>&, Transform*> OnWidgetClickEvent;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnOpenOneClick();
    void OnOpenAllClick();
    void OnInfoClick();
    void OnWidgetClick();

private:
    Ref<UIContainerWidgetViewModel> _viewModel;
    BOOST_DESCRIBE_CLASS(UIContainerWidget, (UIScrollItem),
                         (OnOpenOneClick, OnOpenAllClick, OnInfoClick, OnWidgetClick), (), ())
};

} // namespace orvanta
