/*
 * Declares a list row that shows a squad and reports presses of its menu button through one event
 * shared by all rows.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class SquadInfo;
class UIBadgeWidget;
class ZoText;

class UIFavoriteSquadMVVMWidget : public UIScrollItem { // a row of the player's favourite squads
public:
    ~UIFavoriteSquadMVVMWidget() override;
    // Static, so a listener subscribes once for all rows and learns from the argument which one
    // was pressed.
    inline static Event<UIFavoriteSquadMVVMWidget&> OnFavoriteSquadWidgetClickEvent; // its menu's button
    void Refresh(const Ref<IScrollItemData>& data) override;
    // The row's item still owns the result, which may be null.
    SquadInfo* Data() const;

    Handle<UIBadgeWidget> Badge;
    Handle<ZoText> SquadName, MemberCounterText, TypeSelectedText, FameText, LevelText;
    Handle<ZoText> FameRequiredText, FameCounterText, TournamentScoreText;
    Handle<SceneObject> TournamentGroup;

private:
    void OnMenuButton() { OnFavoriteSquadWidgetClickEvent(*this); }
    // The button's handler is private, yet listed, so it can be found through the description.
    BOOST_DESCRIBE_CLASS(UIFavoriteSquadMVVMWidget, (UIScrollItem),
                         (Badge, SquadName, MemberCounterText, TypeSelectedText, FameText, LevelText, FameRequiredText,
                          FameCounterText, TournamentScoreText, TournamentGroup),
                         (), (OnMenuButton))
};

} // namespace orvanta
