/*
 * Turns the model of a box into bindable properties and passes the clicks on its row to static
 * events. The deck hands a row its view model as scroll data, the row gives it to the holder on
 * the same object, and the clicks then read the box from that view model. Until a row has received
 * one, its clicks do nothing.
 */
#include "ui/inventory/UIContainerWidget.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIContainerWidget> registered;
static const Registered<UIContainerWidgetViewModelHolder> registeredHolder;
static const Registered<UIButtonViewViewModelHolder> registeredButtonHolder;
static const BindableViewModel<UIContainerWidgetViewModel> bindableContainer;
static const BindableViewModel<UIButtonViewModel> bindableButton;

UIButtonViewModel::UIButtonViewModel() = default;
UIButtonViewModel::UIButtonViewModel(const Ref<UIButtonModel>& model) {
    // A box may come without one of its buttons. The view model then exists but has no model, and
    // its properties keep their defaults.
    if (model) SetModel(model);
}
UIButtonViewModel::~UIButtonViewModel() = default;

void UIButtonViewModel::UpdateStaticData() {
    IsVisible.SetValue(Model->IsVisible);
    Text.SetValue(GetButtonText(*Model));
    Grayscale.SetValue(Model->Grayscale);
    Style.SetValue(Model->Style);
}

UIContainerWidgetViewModel::UIContainerWidgetViewModel() = default;
UIContainerWidgetViewModel::UIContainerWidgetViewModel(const Ref<UIContainerWidgetModel>& model) {
    SetModel(model);
}
UIContainerWidgetViewModel::~UIContainerWidgetViewModel() = default;

void UIContainerWidgetViewModel::UpdateStaticData() {
    // This is a plain number and not a property, because it is read by the click on "all" and not
    // bound to a view.
    ContainersToOpenCount = Model->ContainersToOpen;
    ContainerIcon.SetValue(Model->IconName);
    BoxName.SetValue(Model->Name.Text());
    ContainersCount.SetValue(Model->BottomText.Text());
    // The button view models are made anew at each update, so a reference taken earlier no longer
    // belongs to the box.
    OpenAllBtn.SetValue(New<UIButtonViewModel>(Model->OpenAllButton));
    OpenOneBtn.SetValue(New<UIButtonViewModel>(Model->OpenOneButton));
}

UIContainerWidget::~UIContainerWidget() = default;

void UIContainerWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Scroll data is of a common type. If it is not a box, the row keeps the view model it had.
    auto* viewModel = dynamic_cast<UIContainerWidgetViewModel*>(data.get());
    if (!viewModel) return;
    _viewModel = viewModel;
    if (auto* holder = GetComponent<UIContainerWidgetViewModelHolder>()) holder->SetViewModel(_viewModel);
}

void UIContainerWidget::OnOpenOneClick() {
    if (_viewModel) OpenOneContainerEvent(_viewModel->Model->BoxId);
}

void UIContainerWidget::OnOpenAllClick() {
    if (_viewModel) OpenAllContainersEvent(_viewModel->Model->BoxId, _viewModel->ContainersToOpenCount);
}

void UIContainerWidget::OnInfoClick() {
    if (_viewModel) OnInfoClickEvent(_viewModel->Model->BoxId);
}

void UIContainerWidget::OnWidgetClick() {
    if (_viewModel) OnWidgetClickEvent(_viewModel->Model, &GetTransform());
}

} // namespace orvanta
