/*
 * Starts the reward's fly-up when a bound value asks for it, giving the controller beside it the
 * nearest UICanvas above as parent, or null without one.
 */
#include "ui/rewards/RewardAnimationItemView.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UICanvas.h"
#include "ui/pass/UIPassRewardAnimationItemController.h"

namespace orvanta {

static const Registered<RewardAnimationItemView> registered;

void RewardAnimationItemView::OnValueChanged(const Ref<Mvvm2Param<bool, std::string>>& value) {
    // Reading the request also clears it, so the same value delivered again doesn't play twice.
    if (!value || !std::exchange(value->Value1, false)) return;
    auto& controller = Beside<UIPassRewardAnimationItemController>();
    const auto* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    controller.ParentToChange = canvas ? RectTransform::Of(&canvas->GetTransform()) : nullptr;
    controller.CreateAndPlay(value->Callback, value->Value2, /*returnOnlyStartToPlayAnimationCallback=*/false,
                             /*withScaleItem=*/true);
}

} // namespace orvanta
