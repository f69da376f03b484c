#pragma once

#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class FlexibleScrollWidget;
class UIFlexibleScrollItem;
class ZoFlexibleScroll;

class IUpdatableViewModel { // refreshes itself whenever a widget shows it
public:
    virtual ~IUpdatableViewModel();
    virtual void Update() = 0;
};

class INamedItem { // can be scrolled to by its name
public:
    virtual ~INamedItem();
    virtual std::string Name() const = 0;
};

using ViewModels = std::vector<Ref<IViewModel>>;

// Shows a list of view models in the flexible scroll beside it: each in a widget made for its class.
class FlexibleScrollView : public ValueViewBase<ViewModels> {
public:
    ~FlexibleScrollView() override;
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void OnValueChanged(const ViewModels& value) override;

private:
    void AddWidget(int32_t index, UIFlexibleScrollItem* container);
    void RefreshWidget(int32_t index, UIFlexibleScrollItem* container);
    int32_t GetIndexByName(std::string_view itemName);
    FlexibleScrollWidget* DequeueWidget(const std::type_info& type);
    void EnqueueWidget(FlexibleScrollWidget* widget);

    std::vector<Handle<FlexibleScrollWidget>> widgetTemplates;
    ViewModels _viewModels;
    Handle<ZoFlexibleScroll> _scroll;
    Handle<Transform> _poolContainer;
    std::unordered_map<std::type_index, std::deque<Handle<FlexibleScrollWidget>>> _pool; // by class of view model
    std::vector<Handle<FlexibleScrollWidget>> _allWidgets;
    BOOST_DESCRIBE_CLASS(FlexibleScrollView, (ValueView), (), (), (widgetTemplates))
};

struct ScrollingData : RefCounted {
    int32_t TargetIdx = 0;
    bool Instantly = false;
    std::vector<int32_t> StaysFor;      // While one of these is in sight, the wish is ignored.
    orvanta::Callback<void()> Callback; // when it is there; never for a wish that was ignored
};

class FlexibleScrollingView : public PartView<Ref<ScrollingData>, ZoFlexibleScroll> { // scrolls to an entry
    void Show(ZoFlexibleScroll& scroll, const Ref<ScrollingData>& value) override;
    BOOST_DESCRIBE_CLASS(FlexibleScrollingView, (ValueView), (), (), ())
};

} // namespace orvanta
