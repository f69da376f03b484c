#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Component.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

class Animator;
class IScrollItemData;
class Image;
class ShopItemDetails;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// This is a pack of minerals, uranium or gold ore. Its faces are the logical groups "normal" and "locked".
class UISupplyItemWidget : public UIScrollItem {
public:
    ~UISupplyItemWidget() override;

    Handle<ZoText> Title, Counter, Reason, PlusPercents;
    Handle<UISmoothTextCounter> Cost, UnavailableCost;
    Handle<Image> Icon;
    Handle<ZO_Btn> Button;
    Handle<ZoFontStyle> MineralsStyle, UraniumStyle, GoldOreStyle;
    Handle<Animator> ItemAnimator;
    float unavailable_alpha = 0.3f;

    void Refresh(const Ref<IScrollItemData>& data) override;
    static void SetIconAlpha(Image& image, float alpha);
    virtual void UpdateIcon();
    void Click() { GetSceneObject().CallUpwards("ItemClick", _data); }

protected:
    Ref<ShopItemDetails> _data;

private:
    Task<> Pulse(CancellationToken token);

    RunSlot _pulse;

    BOOST_DESCRIBE_CLASS(UISupplyItemWidget, (UIScrollItem),
                         (Title, Counter, Reason, PlusPercents, Cost, UnavailableCost, Icon, Button, MineralsStyle,
                          UraniumStyle, GoldOreStyle, ItemAnimator, unavailable_alpha, Click),
                         (), ())
};

class UISupplyItemWidgetNew : public UISupplyItemWidget { // Its icon keeps the size that the template gives it.
public:
    void UpdateIcon() override;
    BOOST_DESCRIBE_CLASS(UISupplyItemWidgetNew, (UISupplyItemWidget), (), (), ())
};

class SupplyItemsVisibilityController : public Component { // It tells when its section scrolls into view.
public:
    inline static Event<ResourcesButtons> OnBecameVisibleEvent;
    int32_t Section = int32_t(ResourcesButtons::None);

    void OnLateFrame() override;

private:
    bool _visible = false;
    BOOST_DESCRIBE_CLASS(SupplyItemsVisibilityController, (Component), (Section), (), ())
};

} // namespace orvanta
