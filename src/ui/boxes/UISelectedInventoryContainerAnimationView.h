#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/WiredEvent.h"
#include "engine/ui/RectTransform.h"
#include "ui/inventory/UIContainerWidget.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/scroll/UIDeck.h"

namespace orvanta {

struct InventoryContainerAnimationViewData : RefCounted {
    Ref<UIContainerWidgetModel> SelectedContainerModel;
    Handle<Transform> SelectedContainerTransform; // the row that was picked
    bool IsShow = false, WithAnimation = false;
};

// A large copy of the picked box over its row, with its buttons. While it grows or shrinks, other values are dropped.
class UISelectedInventoryContainerAnimationView : public ValueViewBase<Ref<InventoryContainerAnimationViewData>> {
public:
    ~UISelectedInventoryContainerAnimationView() override;
    void OnCreate() override;
    void OnDisable() override;

    WiredEvent<bool> ShowHideEvent;
    Handle<UIContainerWidget> ContainersWidget;
    Handle<RectTransform> SelectedContainerHolder;
    Handle<Transform> ButtonsTransform;
    Handle<UIDeck> ContainersDeck;
    float AnimationTime = 0.2f; // seconds
    // How large it can grow; without this it is never shown.
    Handle<RectTransform> MaxSizeWidgetBorderRectTransform;
    Vector3 AnimationScaleWidget{1.3f, 1.3f, 1.3f};

private:
    void OnValueChanged(const Ref<InventoryContainerAnimationViewData>& value) override;
    void Prepare(const UIContainerWidgetModel& selected);
    void Place(const Transform* selected);
    Task<> ShowWhole(Ref<InventoryContainerAnimationViewData> data); // first scrolls it into view
    void Show(bool withAnimation);
    void Hide(bool withAnimation);
    void Grow();
    void Grown();
    void Shrink();
    void Shrunk();

    Ref<TweenSequence> _selectSequence, _deselectSequence;
    Handle<Camera> _uiCamera;
    Ref<UIContainerWidgetViewModel> _widgetViewModel;
    bool _animationPlayed = false;
    BOOST_DESCRIBE_CLASS(UISelectedInventoryContainerAnimationView, (ValueView),
                         (ShowHideEvent, ContainersWidget, SelectedContainerHolder, ButtonsTransform, ContainersDeck,
                          AnimationTime, MaxSizeWidgetBorderRectTransform, AnimationScaleWidget),
                         (), ())
};

} // namespace orvanta
