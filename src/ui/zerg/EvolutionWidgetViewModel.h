/*
 * Declares the view model of an evolution tile with the holder and scroll item that show it. Data
 * comes in through the constructor and goes out as properties to bind. Three callback properties
 * run the other way, so the view can hand back its own parts. The view model is scroll item data
 * as well, which lets a list hold it directly.
 */
#pragma once

#include "features/zerg/EvolutionWidgetData.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Image;
class RectTransform;
class Transform;

class EvolutionWidgetViewModel : public ViewModel<EvolutionWidgetData>, public IScrollItemData { // one kind of zerg
public:
    explicit EvolutionWidgetViewModel(EvolutionWidgetData data);
    ~EvolutionWidgetViewModel() override;

    static inline UIAction<EvolutionWidgetViewModel&> OnClickedEvent; // of any tile, on any screen
    Property<std::string> LogicalGroupId, IconId, Title, LockedReasonText, LevelMaxedText, ProgressText,
        TextInsteadOfCost;
    Property<bool> LockedReasonTextIsVisible, LevelIsVisible, LevelDisplayDefaultPosition, CheckedIsVisible, Selected,
        Interactable, IsGrayScaled;
    Property<LevelIndicatorData> LevelProperty;
    Property<float> IconAlpha, Progress;
    // Inside the class these properties and fields hide the types they are named after, so the
    // types are written with orvanta:: in front.
    Property<Ref<orvanta::CostValueType>> CostValueType;
    Property<Callback<void(orvanta::Transform*)>> TransformGetter, IconTransformGetter, PopupMarkerTransformGetter;

    // The tile gives these, to point popups and flights at.
    Handle<orvanta::Transform> Transform;
    // Empty until a view has called the matching getter, and again after it passes null, so test
    // it before use.
    Handle<Image> Icon;
    Handle<RectTransform> PopupMarker;

    void UpdateStaticData() override;
    // Interactable is not looked at here, so a call raises the event whatever the state; holding
    // clicks back is up to the view.
    void OnClicked() { OnClickedEvent.ActionReference()(*this); }
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(EvolutionWidgetViewModel, (),
                         (LogicalGroupId, IconId, Title, LockedReasonText, LockedReasonTextIsVisible, LevelMaxedText,
                          LevelProperty, LevelIsVisible, LevelDisplayDefaultPosition, CheckedIsVisible, Selected,
                          Interactable, IconAlpha, Progress, ProgressText, CostValueType, TextInsteadOfCost,
                          TransformGetter, IconTransformGetter, PopupMarkerTransformGetter, IsGrayScaled, OnClicked),
                         (), ())

private:
    // Besides returning the opacity, it sets the properties that depend on the state, so it has to
    // run on each update even if the opacity is not needed.
    float UpdateState(); // the opacity of the icon
};

class UIEvolutionWidgetHolder : public ViewModelHolder<EvolutionWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIEvolutionWidgetHolder, (ViewModelHolderBase), (), (), ())
};

class UIEvolutionWidget : public UIViewModelScrollItem<EvolutionWidgetViewModel> { // its tile
    BOOST_DESCRIBE_CLASS(UIEvolutionWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
