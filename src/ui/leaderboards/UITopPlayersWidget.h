/*
 * Declares the widgets that each draw one row of a leaderboard. A common base holds the parts and
 * helpers that rows share, and two branches grow from it, one for players and one for squads, each
 * with a tournament variant. Player rows read a TopPlayersItem straight from the list, while squad
 * rows read a SquadInfo wrapped in SquadRowData. Refresh() is where a row gets its data, and the
 * variants change single steps of it.
 */
#pragma once

#include "engine/base/Ref.h"
#include "sync/records/SquadInfo.h"
#include "ui/leaderboards/TopPlayersItem.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UIBadgeWidget;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UITopRowWidget : public UIScrollItem { // what the rows of friends, and of tournaments, have in common
public:
    Handle<SceneObject> Container, SelectedBackground, StatusUp, StatusNeutral, StatusDown, SquadLevelCounterBack;
    Handle<ZoText> CounterPositionSprite, CounterPosisitionChangeSprite, SquadLevelCounter, CounterFameSprite;
    Handle<UIBadgeWidget> SquadIcon;
    Handle<ZO_Btn> MenuButton;
    Handle<ZoFontStyle> PosisitionChangeDownFontStyle, PosisitionChangeUpFontStyle;

    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    void SwitchOnWidget();
    void SwitchOffWidget();

protected:
    void ShowPlace(int32_t place, int32_t change); // Positive: it has risen.
    void ShowSquad(int32_t level, const Ref<Badge>& badge);

private:
    // Goes together with SelectedBackground, so it is to be changed through SetSelected() only.
    bool _selected = false;
    // The badge last given to SquadIcon. ShowSquad() compares with it to avoid drawing the same
    // one twice, so whoever changes the icon elsewhere must change this too.
    Ref<Badge> _badge;
    BOOST_DESCRIBE_CLASS(UITopRowWidget, (UIScrollItem),
                         (Container, SelectedBackground, StatusUp, StatusNeutral, StatusDown, SquadLevelCounterBack,
                          CounterPositionSprite, CounterPosisitionChangeSprite, SquadLevelCounter, CounterFameSprite,
                          SquadIcon, MenuButton, PosisitionChangeDownFontStyle, PosisitionChangeUpFontStyle),
                         (), ())
};

class UISquadTopPlayersWidget : public UITopRowWidget { // a member of a squad, by his stars
public:
    Handle<ZoText> Rank, PlayerName, StarsCount;
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    BOOST_DESCRIBE_CLASS(UISquadTopPlayersWidget, (UITopRowWidget), (Rank, PlayerName, StarsCount), (), ())
};

class UITopPlayersWidget : public UITopRowWidget { // one player
public:
    Handle<SceneObject> UpDownTextGroupRight, BadgeDummy, InviteButton;
    Handle<ZoText> CounterLevelSprite, UpTextSpriteLeft, UpTextSpriteRight;
    Handle<ZoFontStyle> TrophyFontStyle, TrophySpecialFontStyle;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // Null while the row holds no player, so callers have to check it.
    Ref<TopPlayersItem> TopPlayerInfo() const { return As<TopPlayersItem>(ScrollItemData); }

protected:
    // Called from within Refresh(), so a variant can draw the number its own way without repeating
    // the rest.
    virtual void UpdateFameText(const TopPlayersItem& player);

private:
    BOOST_DESCRIBE_CLASS(UITopPlayersWidget, (UITopRowWidget),
                         (UpDownTextGroupRight, BadgeDummy, InviteButton, CounterLevelSprite, UpTextSpriteLeft,
                          UpTextSpriteRight, TrophyFontStyle, TrophySpecialFontStyle),
                         (), ())
};

class SquadRowData : public RefCounted, public IScrollItemData { // a squad, as a list holds it
public:
    // Shares the squad and does not copy it: later changes to that SquadInfo are seen at the next
    // Refresh(). The pointer is const, so a row's data cannot move to another squad.
    explicit SquadRowData(Ref<SquadInfo> squad) : Squad(std::move(squad)) {}
    std::string Name() const override { return {}; }
    const Ref<SquadInfo> Squad;
};

class UITopSquadsWidget : public UITopRowWidget { // one squad
public:
    Handle<ZoText> SquadNameText, UpTextSpriteRight, DownTextSpriteRight;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // The method has the same name as the type and hides it inside the class, hence the orvanta::
    // before the type here and in the code that calls it.
    Ref<orvanta::SquadInfo> SquadInfo() const;

protected:
    virtual void UpdateFameText(int32_t fame);

private:
    BOOST_DESCRIBE_CLASS(UITopSquadsWidget, (UITopRowWidget), (SquadNameText, UpTextSpriteRight, DownTextSpriteRight),
                         (), ())
};

class UITournamentTopPlayersWidget : public UITopPlayersWidget { // Its medals stand where the others have their fame.
protected:
    void UpdateFameText(const TopPlayersItem& player) override;

private:
    BOOST_DESCRIBE_CLASS(UITournamentTopPlayersWidget, (UITopPlayersWidget), (), (), ())
};

class UITournamentTopSquadsWidget : public UITopSquadsWidget {
public:
    Handle<ZoText> counterTournamentScoreSprite;

    void Refresh(const Ref<IScrollItemData>& data) override;

protected:
    // Empty on purpose of the call in the base Refresh(): these rows show the tournament score in
    // a text of their own.
    void UpdateFameText(int32_t) override {}

private:
    BOOST_DESCRIBE_CLASS(UITournamentTopSquadsWidget, (UITopSquadsWidget), (counterTournamentScoreSprite), (), ())
};

} // namespace orvanta
