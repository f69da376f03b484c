/*
 * Passes values of a view model on to widgets that do their own drawing and animation. Most views
 * are thin: Show copies the fields of a small data struct into the widget, and where two steps
 * follow each other their order matters. The star and badge views take OnValueChanged directly and
 * keep a handle to their widget between values. The cost view also chooses a style and an icon
 * table before it hands over the price.
 */
#pragma once
// Views that feed the game's animated widgets: bars, counters, rows of stars, living models.

#include "model/world/CostValueType.h"
#include "sync/records/Badge.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothScale.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/skins/SegmentedCardData.h"
#include "ui/skins/UISegmentedCardWidget.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/widgets/UIButtonCounter.h"
#include "ui/widgets/UILevelCounter.h"

namespace orvanta {

struct UISmoothScaleViewData {
    float Value = 0, MinValue = 0, MaxValue = 0;
    bool EnableSmooth = false; // from the next value on
    bool operator==(const UISmoothScaleViewData&) const = default;
};

class UISmoothScaleView : public PartView<UISmoothScaleViewData, UISmoothScale> {
    void Show(UISmoothScale& scale, const UISmoothScaleViewData& value) override {
        // The value goes in before the flag, so it still moves under the old setting. If smoothing
        // was off, a value that brings EnableSmooth is set without it and the one after that is
        // smoothed; swapping the two lines would smooth the first one as well.
        scale.SetValue(value.Value, value.MinValue, value.MaxValue);
        scale.EnableSmooth = value.EnableSmooth;
    }
    BOOST_DESCRIBE_CLASS(UISmoothScaleView, (ValueView), (), (), ())
};

struct SmoothTextCounterData : RefCounted {
    int32_t Value = 0;
    std::string Mask; // "+{0}"
};

class UISmoothTextCounterView : public PartView<Ref<SmoothTextCounterData>, UISmoothTextCounter> {
    void Show(UISmoothTextCounter& counter, const Ref<SmoothTextCounterData>& value) override {
        // The mask has to be there before the number, or the new number could be written with the
        // old mask. With "+{0}" and 5 the text would read +5.
        counter.Mask = value->Mask;
        counter.SetCounterValue(value->Value);
    }
    BOOST_DESCRIBE_CLASS(UISmoothTextCounterView, (ValueView), (), (), ())
};

class LevelCounterView : public PartView<int32_t, UILevelCounter, Heeds::Always> { // hidden for 0
    void Show(UILevelCounter& counter, const int32_t& value) override {
        // Zero is never passed on, so the counter keeps its last level while hidden. For other
        // values the level is set first and the object shown afterwards, so it does not appear
        // with old digits. A negative value counts as a level here and is shown.
        if (value != 0) counter.SetLevel(value);
        counter.GetSceneObject().SetActive(value != 0);
    }
    BOOST_DESCRIBE_CLASS(LevelCounterView, (ValueView), (), (), ())
};

class SegmentedCardView : public PartView<Ref<SegmentedCardData>, UISegmentedCardWidget> {
public:
    using Data = SegmentedCardData;

private:
    void Show(UISegmentedCardWidget& card, const Ref<Data>& value) override {
        // Without fragments the card stays as it was, and a new IconId in the same data is dropped
        // with them.
        if (!value->Fragments.empty()) card.Setup(value->IconId, value->Fragments);
    }
    BOOST_DESCRIBE_CLASS(SegmentedCardView, (ValueView), (), (), ())
};

struct ButtonCounterData : RefCounted {
    int32_t Value = 0;
    bool ShowNew = false, ShowExclamation = false;
};

class ButtonCounterView : public PartView<Ref<ButtonCounterData>, UIButtonCounter> {
    void Show(UIButtonCounter& counter, const Ref<ButtonCounterData>& value) override {
        counter.SetupCounter(value->Value, value->ShowNew, value->ShowExclamation);
    }
    BOOST_DESCRIBE_CLASS(ButtonCounterView, (ValueView), (), (), ())
};

// The numbers follow the order: small 0, normal 1, big 2, smallest 3. A new style belongs at the
// end, since one put in between would shift any number already stored, and it has to be added to
// the describe macro below as well.
enum class CostCounterStyle : int32_t { small, normal, big, smallest };
BOOST_DESCRIBE_ENUM(CostCounterStyle, small, normal, big, smallest)

// A price, in the style that tells whether the player can pay it.
class UIIconValueCostCounterView : public PartView<Ref<CostValueType>, UIIconValueCostCounter, Heeds::Always> {
public:
    using Style = CostCounterStyle;
    Style counterStyle = Style::small;
    Handle<ZoFontStyle> CostAvailableStyle, CostUnavailableStyle;
    bool iconFromRight = true;
    TextAnchor counterAlignment = TextAnchor::MiddleCenter;
    // Looks the component up afresh with each call and may come back null, so the result needs a
    // test.
    UIIconValueCostCounter* CostCounter() const { return GetComponent<UIIconValueCostCounter>(); }
    UIIconValueCostCounter::IconTable GetIconsSetupMapping() const;

private:
    void Show(UIIconValueCostCounter& counter, const Ref<CostValueType>& value) override;
    BOOST_DESCRIBE_CLASS(UIIconValueCostCounterView, (ValueView),
                         (counterStyle, CostAvailableStyle, CostUnavailableStyle, iconFromRight, counterAlignment), (),
                         ())
};

struct GraphicAnimatorParams : RefCounted {
    // With 1 and 3 the animator is asked to go from one to three objects. When Instantly is set
    // PreviousCount plays no part and only Count is used.
    int32_t PreviousCount = 0, Count = 0;
    bool Instantly = false;
    Callback<void()> CompletedCallback; // when the last one has come
};

class MaskableGraphicAnimatorView : public ValueViewBase<Ref<GraphicAnimatorParams>> { // stars that come one by one
public:
    using Params = GraphicAnimatorParams;
    void OnCreate() override;
    bool Initialize(); // false: there is nothing to animate

private:
    void OnValueChanged(const Ref<Params>& value) override;
    // Empty until Initialize finds the component, then kept, so later values skip the lookup.
    Handle<UIMaskableGraphicAnimator> _animator;
    BOOST_DESCRIBE_CLASS(MaskableGraphicAnimatorView, (ValueView), (), (), ())
};

class BadgeView : public ValueViewBase<Ref<Mvvm2Param<Ref<Badge>, int32_t>>> { // a squad's badge, its size in percent
    void OnValueChanged(const Ref<Mvvm2Param<Ref<Badge>, int32_t>>& value) override;
    Handle<UIBadgeWidget> _widget;
    BOOST_DESCRIBE_CLASS(BadgeView, (ValueView), (), (), ())
};

class GameObjectToRenderer3dView : public PartView<Handle<SceneObject>, UIRenderer3D> {
    void Show(UIRenderer3D& renderer, const Handle<SceneObject>& value) override {
        // Get turns the handle into a plain pointer, so this view passes on no ownership; the
        // object has to be kept alive elsewhere.
        renderer.SetObjectToRender(value.Get());
    }
    BOOST_DESCRIBE_CLASS(GameObjectToRenderer3dView, (ValueView), (), (), ())
};

} // namespace orvanta
