/*
 * Declares the ranking form, its row widget and the data that links them. Squads come in through
 * RefreshRankScroll and the rewards through the two Setup methods, each of which can be called on
 * its own. Clicks go out as UIAction events, and the form itself keeps only the current selection.
 */
#pragma once

#include "sync/records/SquadEvent.h"
#include "ui/forms/UIForm.h"
#include "ui/leaderboards/UITopPlayersWidget.h"

namespace orvanta {

class UIButtonsMenu;
class UIScrollList;

// The squad must not be null, as Name reads it without a check. It is const, so another squad
// needs a new row object.
class SquadTasksRankRowData : public RefCounted, public IScrollItemData {
public:
    explicit SquadTasksRankRowData(Ref<SquadEventTournamentDataTable> squad) : Squad(std::move(squad)) {}
    std::string Name() const override { return Squad->name; }
    const Ref<SquadEventTournamentDataTable> Squad;
};

class UISquadTasksRankWidget : public UITopRowWidget { // one squad of the ranking
public:
    Handle<ZoText> SquadNameText, Members, CustomUpLabel;
    Handle<SceneObject> MembersGroup; // while the event runs
    void Refresh(const Ref<IScrollItemData>& data) override;
    // Null until the row has been given data of the right type.
    Ref<SquadEventTournamentDataTable> Squad() const;
    bool IsOurs() const;
    BOOST_DESCRIBE_CLASS(UISquadTasksRankWidget, (UITopRowWidget),
                         (SquadNameText, Members, CustomUpLabel, MembersGroup), (), ())
};

// How squads stand in the event, and what ours gets.
class UIFormSquadTasksRank : public UIForm {
public:
    using State = std::optional<ESquadEventRewardCurrentStateResponse>; // none: nothing is known yet

    ~UIFormSquadTasksRank() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> CloseEvent, RewardInfoClickedEvent, FirstPlaceConatinerInfoClickedEvent;
    UIAction<Ref<SquadEventTournamentDataTable>> OnViewSquadEvent;

    Handle<ZoText> TitleSprite, LoadingTextSprite, YourCurrentRewardLabel, YourCurrentRewardCounter,
        YourCurrentRewardConditionLabel, NextRewardLabel, NextRewardCounter, NextRewardConditionLabel;
    Handle<SceneObject> InfoPlate; // how the prize of a finished event comes
    Handle<UIScrollList> RankScroll;
    Handle<UIButtonsMenu> ButtonsMenu;

    // The order of the vector matters: the first squad receives the leaders' label. An empty
    // vector clears the list.
    void RefreshRankScroll(const std::vector<Ref<SquadEventTournamentDataTable>>& data);
    // The reward may be null. While loading is true, the loading text stands in for the amount and
    // no condition is shown.
    void SetupYourCurrentReward(const Ref<SquadEventReward>& reward, State state, bool loading);
    void SetupNextReward(const Ref<SquadEventReward>& reward, State state, bool loading);

    void Close() { InvokeUIAction(CloseEvent); }
    void RewardInfoClicked() { InvokeUIAction(RewardInfoClickedEvent); }
    void FirstPlaceConatinerInfoClicked() { InvokeUIAction(FirstPlaceConatinerInfoClickedEvent); }
    void RowClicked(Component* row);
    void MenuItemClicked(Component* sender);

private:
    void Listen(bool listen);
    void OnListMoved(UIScrollList& list);
    // Also runs when nothing is selected, which ClearSelection allows.
    void OnListTouched() { ClearSelection(/*animation=*/true); }
    void ClearSelection(bool animation);

    // Set and cleared together with _selectedSquadInfo. The widget is needed to take the mark off,
    // the squad to tell the listener which one was chosen, even if the widget shows another by
    // then.
    Handle<UISquadTasksRankWidget> _lastSelectedSquadTasksRankWidget;
    Ref<SquadEventTournamentDataTable> _selectedSquadInfo;
    // The click handlers are listed so that they can be found by name; without an entry here a
    // handler is invisible to reflection.
    BOOST_DESCRIBE_CLASS(UIFormSquadTasksRank, (UIForm),
                         (TitleSprite, LoadingTextSprite, YourCurrentRewardLabel, YourCurrentRewardCounter,
                          YourCurrentRewardConditionLabel, NextRewardLabel, NextRewardCounter, NextRewardConditionLabel,
                          InfoPlate, RankScroll, ButtonsMenu, Close, RewardInfoClicked, FirstPlaceConatinerInfoClicked,
                          RowClicked, MenuItemClicked),
                         (), ())
};

} // namespace orvanta
