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

class ShopTileBase : public UIScrollItem { // Whatever the supply page sells has a title, and tells of a tap on it.
public:
    ~ShopTileBase() override;

    Handle<ZoText> Title;
    Handle<Animator> ItemAnimator; // It knows "pulse".

    void Refresh(const Ref<IScrollItemData>& data) override;
    void Click() { GetSceneObject().CallUpwards("ItemClick", _data); }

protected:
    void PulseIfAsked();

    Ref<ShopItemDetails> _data;

private:
    Task<> Pulse(CancellationToken token);

    RunSlot _pulse;

    BOOST_DESCRIBE_CLASS(ShopTileBase, (UIScrollItem), (Title, ItemAnimator, Click), (), ())
};

// A pack of minerals, uranium or gold ore. Its faces are the logical groups "normal" and "locked".
class UISupplyItemWidget : public ShopTileBase {
public:
    ~UISupplyItemWidget() override;

    Handle<ZoText> Counter, Reason, PlusPercents;
    Handle<UISmoothTextCounter> Cost, UnavailableCost;
    Handle<Image> Icon;
    Handle<ZO_Btn> Button;
    Handle<ZoFontStyle> MineralsStyle, UraniumStyle, GoldOreStyle;
    float unavailable_alpha = 0.3f;

    void Refresh(const Ref<IScrollItemData>& data) override;
    static void SetIconAlpha(Image& image, float alpha);
    virtual void UpdateIcon();
    BOOST_DESCRIBE_CLASS(UISupplyItemWidget, (ShopTileBase),
                         (Counter, Reason, PlusPercents, Cost, UnavailableCost, Icon, Button, MineralsStyle,
                          UraniumStyle, GoldOreStyle, unavailable_alpha),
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
