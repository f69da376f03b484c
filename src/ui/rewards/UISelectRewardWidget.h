#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "model/world/CostValueType.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIIconValueCostCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class SelectRewardItemData : public RefCounted, public IScrollItemData { // one of the rewards from which one is chosen
public:
    int32_t ItemCode = 0; // It names the icon.
    std::string ItemName;
    Ref<CostValueType> Cost;
    int32_t Bonus = 0; // percent

    std::string Name() const override { return {}; }
    bool FitsIntoStorage() const;
};

class UISelectRewardWidget : public UIScrollItem { // It is grey while the storages have no room for its reward.
public:
    ~UISelectRewardWidget() override;
    void Refresh(const Ref<IScrollItemData>& item) override;

    Handle<ZoText> ItemNameText;
    Handle<UIIconValueCostCounter> Counter;
    Handle<ZoFontStyle> InLimitCounterFontStyle, OutOfLimitCounterFontStyle, BonusCounterFontStyle;
    Handle<ZO_Btn> GetRewardButton;
    Handle<Image> icon;

    BOOST_DESCRIBE_CLASS(UISelectRewardWidget, (UIScrollItem),
                         (ItemNameText, Counter, InLimitCounterFontStyle, OutOfLimitCounterFontStyle,
                          BonusCounterFontStyle, GetRewardButton, icon),
                         (), ())
};

} // namespace orvanta
