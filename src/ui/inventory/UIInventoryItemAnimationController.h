#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Image;
class ZoText;

class UIInventoryItemAnimationEffect : public Component { // the banner that a received item flies into
public:
    ~UIInventoryItemAnimationEffect() override;
    Handle<ZoText> title;
    Handle<Image> titleIcon, mainIcon;
    Image* MainIcon() const { return mainIcon.Get(); }
    void SetTitleText(std::string_view text);
    void SetTitleIcon(std::string_view iconName);
    void SetMainIcon(std::string_view iconName);
    BOOST_DESCRIBE_CLASS(UIInventoryItemAnimationEffect, (Component), (title, titleIcon, mainIcon), (), ())
};

class UIInventoryItemAnimationController : public Component { // It lets a copy of an item's icon fly to the inventory.
public:
    static constexpr std::string_view TITLE_ICON_ID = "ui_icon_inventory", MAIN_ICON_ID = "40100";
    ~UIInventoryItemAnimationController() override;
    void OnRemoved() override;

    Handle<UIInventoryItemAnimationEffect> effectPrefab;
    int32_t targetPositionOffsetY = 160;
    Handle<Transform> ParentToChange; // The effect lies there, else below the controller.

    void Play(Image& itemIcon, Callback<void()> completed); // It calls back exactly once, at once while one runs.

private:
    Ref<Tween> _sequence;
    BOOST_DESCRIBE_CLASS(UIInventoryItemAnimationController, (Component), (effectPrefab, targetPositionOffsetY), (), ())
};

} // namespace orvanta
