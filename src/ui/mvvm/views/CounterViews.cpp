#include "ui/mvvm/views/CounterViews.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UISmoothScaleView> uiSmoothScaleView;
static const Registered<UISmoothTextCounterView> uiSmoothTextCounterView;
static const Registered<MaskableGraphicAnimatorView> maskableGraphicAnimatorView;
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
    default:
        return GlobalConstants::UIResourcesIconsDefault;
    }
}

void UIIconValueCostCounterView::Show(UIIconValueCostCounter& counter, const Ref<CostValueType>& value) {
    counter.ResourceIconsSetupMapping = GetIconsSetupMapping();
    counter.SetupCost(value, value->Enough() ? CostAvailableStyle : CostUnavailableStyle, iconFromRight,
                      counterAlignment);
}

void MaskableGraphicAnimatorView::OnValueChanged(const Ref<GraphicAnimatorParams>& value) {
    UIMaskableGraphicAnimator* animator = GetComponent<UIMaskableGraphicAnimator>();
    if (!HasViewModel() || !animator) return;
    animator->StopAnimations();
    animator->ReInit();
    if (!value) return;
    if (value->Instantly) {
        animator->ShowObjectsWithoutAnimations(value->Count);
        return value->CompletedCallback();
    }
    animator->OnAnimationCompleted = [value](int32_t index) {
        if (value->Count > 0 && index == value->Count - 1) value->CompletedCallback();
    };
    animator->ShowObjects(value->PreviousCount, value->Count);
}

} // namespace orvanta
