#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "sync/records/Attack.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class SceneObject;
class UIBadgeWidget;
class UIIconValueCostCounter;
class UILostUnitWidget;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// How many there are of each code.
using UnitCounts = std::optional<OrderedMap<std::string, int32_t>>;
std::vector<Ref<DeployedUnits>> ArmyOf(const UnitCounts& landed, const UnitCounts& destroyed); // of one battle

class AttackRowData : public RefCounted, public IScrollItemData { // One past battle, as a list holds it.
public:
    explicit AttackRowData(Ref<Attack> attack) : Battle(std::move(attack)) {}
    static ScrollItems ListOf(const std::vector<Ref<Attack>>& attacks);
    static std::optional<int32_t> MedalsOfDefence(const Attack& attack); // in the present tournament of squads
    std::string Name() const override { return {}; }
    const Ref<Attack> Battle;
};

// What all rows of past battles show: the other player, how long ago, who won, and the button of the replay.
class UIAttackRow : public UIScrollItem {
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnReplay() { Tell("OnReplayHandler"); }

    Ref<Attack> AttackInfo;
    Handle<ZoText> playerName, resultText, timeText, tournamentScore;
    Handle<ZoFontStyle> winStyle, lossStyle;
    Handle<ZO_Btn> replayButton;

protected:
    virtual void Show(Attack& attack) = 0;
    void Tell(std::string_view handler); // calls the method of that name in the form above, with this row
    void ShowTournamentScore(std::optional<int32_t> delta);

    BOOST_DESCRIBE_CLASS(UIAttackRow, (UIScrollItem),
                         (playerName, resultText, timeText, tournamentScore, winStyle, lossStyle, replayButton,
                          OnReplay),
                         (), ())
};

class UILastAttackItemWidget : public UIAttackRow { // It shows a battle whose end the player has not seen yet.
public:
    Handle<ZoText> levelText;
    Handle<SceneObject> level;

private:
    void Show(Attack& attack) override;
    BOOST_DESCRIBE_CLASS(UILastAttackItemWidget, (UIAttackRow), (levelText, level), (), ())
};

class UIAttackHistoryItemWidget : public UIAttackRow { // It is a row of the attack log or of the defence log.
public:
    void ScrollLeft() { ShowPage(_currentPage - 1); }
    void ScrollRight() { ShowPage(_currentPage + 1); }
    void OnRevenge() { Tell("OnRevengeHandler"); }
    void OnMenuClick() { Tell("OnMenuHandler"); }

    Handle<ZoText> opponentFameCounterText, squadName, SquadLevelCounter;
    Handle<UIBadgeWidget> badge;
    Handle<UIIconValueCostCounter> minerals, uranium, goldOre, crystal;
    Handle<SceneObject> revengeButton, leftScrollButton, rightScrollButton;
    std::vector<Handle<SceneObject>> stars;
    std::vector<Handle<UILostUnitWidget>> units; // one page

private:
    void Show(Attack& attack) override;
    void ShowLoot(const Attack& attack);
    void ShowPage(int32_t page);

    int32_t _id = -1, _currentPage = 0;
    BOOST_DESCRIBE_CLASS(UIAttackHistoryItemWidget, (UIAttackRow),
                         (opponentFameCounterText, squadName, SquadLevelCounter, badge, minerals, uranium, goldOre,
                          crystal, revengeButton, leftScrollButton, rightScrollButton, stars, units, ScrollLeft,
                          ScrollRight, OnRevenge, OnMenuClick),
                         (), ())
};

} // namespace orvanta
