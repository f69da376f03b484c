#include "ui/mvvm/views/CounterViews.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UISmoothScaleView> uiSmoothScaleView;
static const Registered<UISmoothTextCounterView> uiSmoothTextCounterView;
static const Registered<MaskableGraphicAnimatorView> maskableGraphicAnimatorView;
static const Registered<GameObjectToRenderer3dView> gameObjectToRenderer3dView;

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
        if (index == value->Count - 1) value->CompletedCallback();
    };
    animator->ShowObjects(value->PreviousCount, value->Count);
}

} // namespace orvanta
