/*
 * Draws one group of a factory's queue: icon, count, progress and a button to remove it. Refresh
 * compares each value with the one last drawn and touches only what differs, while the progress is
 * worked out anew from the server's clock.
 */
#include "ui/army/UIOrderUnitsQueueItemWidget.h"

#include "battle/objects/ObjectHelpers.h"
#include "engine/base/Value.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace objects;

static const Registered<UIOrderUnitsQueueItemWidget> registered;

void UIOrderUnitsQueueItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    _itemData = As<OrderQueueItemDetail>(data);
    if (!_itemData) return;
    const OrderQueueItemDetail& item = *_itemData;
    if (std::exchange(_lastUnitClass, item.classId) != item.classId) {
        SetShown(iconContainer, FormUtility::SetImageFromAtlas(icon.Get(), IntKey(item.classId)));
        // Another unit may have the same time left but a different TimeToBuild: 30 s left of 60
        // puts the slider at 30, of 120 at 90. Forgetting the old time forces a redraw.
        _lastTimeLeft.reset();
    }
    SetShown(slider, item.showProgress);
    if (item.showProgress) ShowProgress();
    if (std::exchange(_lastUnitsCount, item.count) != item.count)
        counter->SetText(TextHelper::ToDigitNumber(item.count));
    // This return skips only the two lines below; a step that must run on each refresh belongs
    // above it.
    if (std::exchange(_lastReinforceValue, item.reinforce) == item.reinforce) return;
    ShadowPlate(item.reinforce);
    SetShown(minusButton, !item.reinforce);
}

void UIOrderUnitsQueueItemWidget::ShowProgress() {
    // With at = 1000 and the clock at 970, 30 seconds are left; past 1000 it stays at 0.
    const int32_t left = std::max(_itemData->at - ServerTimeSec(), 0);
    if (std::exchange(_lastTimeLeft, left) == left) return;
    slider->SetMaxValue(float(TimeToBuild));
    slider->SetValue(float(TimeToBuild - left));
    timer->SetText(FormUtility::FormatSeconds(left, /*returnThree=*/true, /*shortTimeNames=*/true));
}

void UIOrderUnitsQueueItemWidget::RemoveClick() {
    // The handler is found by its name, so renaming it on the receiving side breaks the button
    // without an error from the compiler.
    GetSceneObject().CallUpwards("RemoveClickHandler", Value(_itemData));
}

void UIOrderUnitsQueueItemWidget::ShadowPlate(bool shadow) {
    canvasGroup->SetAlpha(shadow ? 0.5f : 1);
}

} // namespace orvanta
