/*
 * Registers the counter views and holds the longer of their methods. The cost view picks an icon
 * table and then sets up the price; the star view finds its animator once and restarts it for each
 * value; the badge view looks up its widget when first needed. The last two override
 * OnValueChanged, so they test for a null value and a missing component themselves.
 */
#include "ui/mvvm/views/CounterViews.h"

#include "engine/scene/Fields.h"
#include "ui/squad/BadgeWidgetHelper.h"

namespace orvanta {

static const Registered<UISmoothScaleView> uiSmoothScaleView;
static const Registered<UISmoothTextCounterView> uiSmoothTextCounterView;
static const Registered<MaskableGraphicAnimatorView> maskableGraphicAnimatorView;
static const Registered<BadgeView> badgeView;
static const Registered<GameObjectToRenderer3dView> gameObjectToRenderer3dView;

static const Registered<LevelCounterView> levelCounterView;
static const Registered<SegmentedCardView> segmentedCardView;
static const Registered<ButtonCounterView> buttonCounterView;
static const Registered<UIIconValueCostCounterView> uiIconValueCostCounterView;

UIIconValueCostCounter::IconTable UIIconValueCostCounterView::GetIconsSetupMapping() const {
    switch (counterStyle) {
    case Style::small:
        return GlobalConstants::UIResourcesIconsSmall;
    case Style::big:
        return GlobalConstants::UIResourcesIconsBig;
    case Style::smallest:
        return GlobalConstants::UIResourcesIconsSmallest;
    // Style::normal ends here, as does a number outside the enum.
    default:
        return GlobalConstants::UIResourcesIconsDefault;
    }
}

void UIIconValueCostCounterView::Show(UIIconValueCostCounter& counter, const Ref<CostValueType>& value) {
    // Set before SetupCost, so that the counter is filled with the icons of the current style.
    counter.ResourceIconsSetupMapping = GetIconsSetupMapping();
    counter.SetupCost(value, value->Enough() ? CostAvailableStyle : CostUnavailableStyle, iconFromRight,
                      counterAlignment);
}

void MaskableGraphicAnimatorView::OnCreate() {
    ValueViewBase::OnCreate();
    Initialize();
}

bool MaskableGraphicAnimatorView::Initialize() {
    if (_animator) return true;
    _animator = GetComponent<UIMaskableGraphicAnimator>();
    if (_animator) _animator->ReInit();
    return bool(_animator);
}

void MaskableGraphicAnimatorView::OnValueChanged(const Ref<Params>& value) {
    // Initialize is tried again with each value, so an animator that was missing in OnCreate can
    // still be picked up.
    if (!HasViewModel() || !Initialize()) return;
    _animator->StopAnimations();
    _animator->ReInit();
    if (!value) return;
    if (value->Instantly) {
        _animator->ShowObjectsWithoutAnimations(value->Count);
        return value->CompletedCallback();
    }
    // The copied Ref keeps the params alive as long as the handler is. Indexes count from 0, so
    // with Count 3 the callback comes at index 2; the test for Count > 0 keeps an index of -1 from
    // passing as the last of none.
    _animator->OnAnimationCompleted = [value](int32_t index) {
        if (value->Count > 0 && index == value->Count - 1) value->CompletedCallback();
    };
    _animator->ShowObjects(value->PreviousCount, value->Count);
}

void BadgeView::OnValueChanged(const Ref<Mvvm2Param<Ref<Badge>, int32_t>>& value) {
    if (!_widget) _widget = GetComponent<UIBadgeWidget>();
    if (value && _widget) BadgeWidgetHelper::SetupBadge(value->Value1, value->Value2, *_widget);
}

} // namespace orvanta
