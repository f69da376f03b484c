#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class SquadInfo;
class UIBadgeWidget;
class ZoText;

class UIFavoriteSquadMVVMWidget : public UIScrollItem { // a row of the player's favourite squads
public:
    ~UIFavoriteSquadMVVMWidget() override;
    inline static Event<UIFavoriteSquadMVVMWidget&> OnFavoriteSquadWidgetClickEvent; // its menu's button
    void Refresh(const Ref<IScrollItemData>& data) override;
    SquadInfo* Data() const;

    Handle<UIBadgeWidget> Badge;
    Handle<ZoText> SquadName, MemberCounterText, TypeSelectedText, FameText, LevelText;

private:
    void OnMenuButton() { OnFavoriteSquadWidgetClickEvent(*this); }
    BOOST_DESCRIBE_CLASS(UIFavoriteSquadMVVMWidget, (UIScrollItem),
                         (Badge, SquadName, MemberCounterText, TypeSelectedText, FameText, LevelText), (),
                         (OnMenuButton))
};

} // namespace orvanta
