/*
 * Feeds a flexible scroll with widgets for a mixed list of view models. A new list is stored and
 * the scroll is started with its length; the scroll then asks through events for the widget of an
 * index or for a refresh. Widgets are reused from a pool keyed by the class of view model they
 * show, and made from a template when none is waiting. A container gives its widget back through
 * EnqueueWidget. FlexibleScrollingView separately moves such a scroll to an entry.
 */
#include "ui/scroll/FlexibleScrollView.h"

#include "core/log/zoLog.h"
#include "engine/base/ClassName.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/UIFlexibleScrollItem.h"
#include "ui/scroll/ZoFlexibleScroll.h"

namespace orvanta {

static const Registered<FlexibleScrollView> flexibleScrollView;
static const Registered<FlexibleScrollingView> flexibleScrollingView;

IUpdatableViewModel::~IUpdatableViewModel() = default;
INamedItem::~INamedItem() = default;
FlexibleScrollView::~FlexibleScrollView() = default;

// Applied to a reference, typeid yields the object's real class and not IViewModel, which is what
// the pool and the templates are matched by.
static const std::type_info& ClassOf(const IViewModel& viewModel) {
    return typeid(viewModel);
}

// The view model is updated after the holder has it, so whatever Update changes reaches a widget
// that already shows this model.
static void Give(FlexibleScrollWidget& widget, const Ref<IViewModel>& viewModel) {
    widget.ViewModelHolder()->SetViewModel(viewModel);
    if (auto* updatable = dynamic_cast<IUpdatableViewModel*>(viewModel.get())) updatable->Update();
}

void FlexibleScrollView::OnCreate() {
    _poolContainer = &SceneObject::Create("WidgetsContainer", &GetTransform()).GetTransform();
    _scroll = GetComponent<ZoFlexibleScroll>();
    // Before the binding starts: its first value may fill the list at once.
    _scroll->OnCreateItemEvent.Add(this, &FlexibleScrollView::AddWidget);
    _scroll->OnRefreshItemEvent.Add(this, &FlexibleScrollView::RefreshWidget);
    _scroll->GetIndexByItemName = {this, &FlexibleScrollView::GetIndexByName};
    ValueViewBase::OnCreate();
}

void FlexibleScrollView::OnRemoved() {
    if (_scroll) {
        _scroll->OnCreateItemEvent.Remove(this, &FlexibleScrollView::AddWidget);
        _scroll->OnRefreshItemEvent.Remove(this, &FlexibleScrollView::RefreshWidget);
        _scroll->GetIndexByItemName = {};
    }
    // This list covers widgets in containers as well as pooled ones. It is emptied before the
    // first is destroyed, and those already gone are skipped.
    for (const Handle<FlexibleScrollWidget>& widget : std::exchange(_allWidgets, {}))
        if (widget) DestroyObject(&widget->GetSceneObject());
    ValueViewBase::OnRemoved();
}

void FlexibleScrollView::OnValueChanged(const ViewModels& value) {
    if (!HasViewModel()) return;
    // The list must be stored before Init, because the scroll's requests are answered from
    // _viewModels by index.
    _viewModels = value;
    _scroll->Init(int32_t(_viewModels.size()));
}

void FlexibleScrollView::AddWidget(int32_t index, UIFlexibleScrollItem* container) {
    if (index < 0 || index >= int32_t(_viewModels.size())) return;
    const Ref<IViewModel> viewModel = _viewModels[index];
    const std::type_info& type = ClassOf(*viewModel);
    FlexibleScrollWidget* widget = DequeueWidget(type);
    if (!widget) return zoLog::Error(this, "FlexibleScrollView => DequeueWidget => null, type: " + ClassName(type));
    widget->GetSceneObject().SetActive(true);
    // A reused widget is in the list already; adding it again would make a second entry for the
    // same object.
    if (std::find(_allWidgets.begin(), _allWidgets.end(), widget) == _allWidgets.end())
        _allWidgets.emplace_back(widget);
    Give(*widget, viewModel);
    if (const auto* named = dynamic_cast<const INamedItem*>(viewModel.get()))
        widget->GetSceneObject().SetName(named->Name());
    container->SetWidget(widget, {this, &FlexibleScrollView::EnqueueWidget});
}

// Takes the widget that has waited longest and drops entries whose widget has been destroyed.
// Otherwise the first template with exactly this model class is copied; a template for a base
// class does not match. Null means that no template fits.
FlexibleScrollWidget* FlexibleScrollView::DequeueWidget(const std::type_info& type) {
    auto& waiting = _pool[type];
    while (!waiting.empty()) {
        FlexibleScrollWidget* widget = waiting.front().Get();
        waiting.pop_front();
        if (widget) return widget;
    }
    for (const Handle<FlexibleScrollWidget>& widgetTemplate : widgetTemplates)
        if (widgetTemplate && widgetTemplate->ViewModelHolder()->ModelType() == type)
            return SceneObject::Instantiate(*widgetTemplate);
    return nullptr;
}

void FlexibleScrollView::RefreshWidget(int32_t index, UIFlexibleScrollItem* container) {
    if (index < 0 || index >= int32_t(_viewModels.size()) || !container->Widget) return;
    const Ref<IViewModel> viewModel = _viewModels[index];
    FlexibleScrollWidget& widget = *container->Widget;
    // While the class stays the same, the widget is kept and just gets the new model. Otherwise it
    // goes back to the pool and the container is filled anew.
    if (ClassOf(*viewModel) == widget.ViewModelHolder()->ModelType()) return Give(widget, viewModel);
    // The container stays empty when there is no widget for the new model.
    container->Widget = nullptr;
    EnqueueWidget(&widget);
    AddWidget(index, container);
}

void FlexibleScrollView::EnqueueWidget(FlexibleScrollWidget* widget) {
    if (!widget) return;
    widget->GetSceneObject().SetActive(false);
    widget->GetTransform().SetParent(_poolContainer.Get(), true);
    // The key is the holder's model class, the same one DequeueWidget looks up, so a widget
    // returns to the queue it can be taken from.
    _pool[widget->ViewModelHolder()->ModelType()].emplace_back(widget);
}

// Unnamed entries are passed over. With duplicate names the first one wins, and -1 means that
// there is none.
int32_t FlexibleScrollView::GetIndexByName(std::string_view itemName) {
    for (size_t i = 0; i < _viewModels.size(); ++i) {
        const auto* named = dynamic_cast<const INamedItem*>(_viewModels[i].get());
        if (named && named->Name() == itemName) return int32_t(i);
    }
    return -1;
}

void FlexibleScrollingView::Show(ZoFlexibleScroll& scroll, const Ref<ScrollingData>& value) {
    // With StaysFor holding 3 and 4, a visible entry 4 is enough to stay put. An empty list never
    // holds the scroll back.
    if (std::ranges::any_of(value->StaysFor, [&](int32_t index) { return scroll.IsInSight(index); })) return;
    scroll.ScrollTo(value->TargetIdx, value->Instantly, value->Callback);
}

} // namespace orvanta
