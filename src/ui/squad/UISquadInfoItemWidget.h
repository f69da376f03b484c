/*
 * Declares a list row for a squad, which finds its squad in the scroll item's data and keeps only
 * the last drawn badge for itself.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Badge;
class Image;
class SquadInfo;
class UIBadgeWidget;
class ZO_Btn;
class ZoText;

class UISquadInfoItemWidget : public UIScrollItem { // a squad in a list
public:
    ~UISquadInfoItemWidget() override;
    void OnEnable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    // The pointer is borrowed from the row's current item, so fetch it again after a Refresh
    // instead of keeping it.
    orvanta::SquadInfo* SquadInfo() const;

    Handle<Image> SelectedBackground;
    Handle<ZoText> InfoMessageText, SquadNameText, SquadTypeText, SquadLevelCounter, UpTextSpriteRight,
        DownTextSpriteRight, CounterFameSprite;
    Handle<SceneObject> SquadLevelCounterBack;
    Handle<UIBadgeWidget> SquadIcon;
    Handle<ZO_Btn> OptionalButton;

private:
    // Empty until a badge has been drawn; Refresh compares the next squad's badge with it.
    Ref<Badge> _previousLeftSquadBadge;
    BOOST_DESCRIBE_CLASS(UISquadInfoItemWidget, (UIScrollItem),
                         (SelectedBackground, InfoMessageText, SquadNameText, SquadTypeText, SquadLevelCounter,
                          UpTextSpriteRight, DownTextSpriteRight, CounterFameSprite, SquadLevelCounterBack, SquadIcon,
                          OptionalButton),
                         (), ())
};

} // namespace orvanta
