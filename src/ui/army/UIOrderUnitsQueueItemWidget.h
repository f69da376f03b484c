#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class SceneObject;
class Slider;
class ZoText;

class OrderQueueItemDetail : public RefCounted, public IScrollItemData { // It is one group of a factory's queue.
public:
    std::string Name() const override { return {}; }
    void Reset() { reinforce = showProgress = boosted = false; }

    bool reinforce = false; // These units were lost, and are not ordered yet.
    bool showProgress = false, boosted = false;
    int32_t classId = 0, count = 0, timeLeft = 0, boostAmp = 1;
    int32_t at = 0;    // server second at which the unit in production is ready
    int32_t index = 0; // its place in the queue, which a cancel names
};

class UIOrderUnitsQueueItemWidget : public UIScrollItem {
public:
    Handle<Slider> slider;
    Handle<Image> icon;
    Handle<ZoText> counter, timer;
    Handle<SceneObject> iconContainer, minusButton;
    Handle<CanvasGroup> canvasGroup;
    int32_t TimeToBuild = 0; // seconds; the form sets them before each refresh

    void Refresh(const Ref<IScrollItemData>& data) override;
    const Ref<OrderQueueItemDetail>& ItemData() const { return _itemData; }
    void RemoveClick();
    void ShadowPlate(bool shadow);

private:
    void ShowProgress();

    Ref<OrderQueueItemDetail> _itemData;
    std::optional<bool> _lastReinforceValue;
    std::optional<int32_t> _lastUnitsCount, _lastUnitClass, _lastTimeLeft;
    BOOST_DESCRIBE_CLASS(UIOrderUnitsQueueItemWidget, (UIScrollItem),
                         (slider, icon, counter, timer, iconContainer, minusButton, canvasGroup, RemoveClick), (), ())
};

} // namespace orvanta
