#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class HeroplaceBuilderMapObject;
class Image;
class MapObject;
class UISelectableItem;
class ZO_Btn;
class ZoText;

class SkinItem : public RefCounted, public IScrollItemData { // It stands for one look of a hero or of the ship.
public:
    Handle<MapObject> HeroOrShip;
    int32_t ClassId = 0; // The own look has the class of the hero or ship.
    int32_t Level = 0;
    bool ActiveSkin = false, NoSkinItem = false, HeroSkin = true, Ship = false, IsPreviewItem = false;
    bool Selected = false;
    bool FakeItem = false; // It holds the place of a hero that the shop still offers.
    int32_t ShopHighlightClassId = 0;
    int32_t RechargeTime = 0; // The recharging ends at this second of the server.
    std::optional<int32_t> ConnectedDroneClassId;

    std::string Name() const override { return std::to_string(ClassId); }
    Ref<SkinItem> Clone() const;
    HeroplaceBuilderMapObject* TryGetHeroplace() const;
};

// It shows one look, and lets the player choose it. Choosing one deselects all others, on whatever screen.
class UIHeroSkinItemWidget : public UIScrollItem {
public:
    ~UIHeroSkinItemWidget() override;
    inline static Event<UIHeroSkinItemWidget&> OnItemClickedEvent, OnTimeBecameInThePastEvent;

    Handle<RectTransform> Root;
    Handle<Image> Icon, Border, Back, Selection, DroneIcon, LevelBack;
    Handle<SceneObject> ActiveSkinIndicator, DroneIconRoot, BlockRoot, RechargeTimeContainer;
    Handle<ZoText> LevelCounter, BlockText, RechargeTime;
    Handle<UISelectableItem> Button;
    Handle<ZO_Btn> UpgradeButton;
    std::string SelectedBackId, UnselectedBackId;
    float SelectedScale = 1.1f;

    using UIScrollItem::RefreshBase;
    void RefreshBase(const Ref<IScrollItemData>& data) override;
    void OnRemoved() override;
    Ref<SkinItem> Data() const { return As<SkinItem>(ScrollItemData); }
    int32_t ClassId() const { return Data() ? Data()->ClassId : 0; }
    Image* GetIcon() const;
    bool Selected() const { return selected; }
    void SetSelected(bool value);
    void OnItemClicked();
    void UpdateUpgradeButton(std::optional<int32_t> price);

private:
    void ShowPlace(const SkinItem& item);
    void ShowIcons(const SkinItem& item);
    void OnAnyItemClicked(UIHeroSkinItemWidget& item);
    void OnTimeBecameInThePast(ZoText& text);

    bool selected = false, subscribed = false;
    BOOST_DESCRIBE_CLASS(UIHeroSkinItemWidget, (UIScrollItem),
                         (Root, Icon, Border, Back, Selection, DroneIcon, LevelBack, ActiveSkinIndicator, DroneIconRoot,
                          BlockRoot, RechargeTimeContainer, LevelCounter, BlockText, RechargeTime, Button,
                          UpgradeButton, SelectedBackId, UnselectedBackId, SelectedScale, OnItemClicked),
                         (), ())
};

} // namespace orvanta
