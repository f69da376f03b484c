/*
 * Declares the form that shows the six leaderboard sheets and remembers what the player has chosen
 * in them. Rows come in through the Refresh and Update methods as ready view models. Taps go out
 * the other way: a handler raises a UIAction, and whoever filled the form listens there. A Sheet,
 * looked up by SheetType, gathers the button, content, list and loading text of one leaderboard,
 * so that the same code can open or fill each of them. The tap handlers and the context menus
 * share the fields that describe the chosen row.
 */
#pragma once

#include "engine/base/Ref.h"
#include "features/leaderboards/TopRecords.h"
#include "ui/forms/UIForm.h"
#include "ui/leaderboards/TopRows.h"
#include "ui/leaderboards/UITopPlayersWidget.h"
#include "ui/widgets/SheetButtons.h"

namespace orvanta {

class Component;
class Image;
class PassRewardDataItem;
class QuestDetails;
class SceneObject;
class SquadTournamentData;
class UIButtonsMenu;
class UIOrvantaTVWidget;
class UIScrollList;
class ZO_Btn;
class ZoText;

// The leaderboards: a sheet for each, with a menu for whoever is tapped. It is filled by its tool and asks nobody.
class UIFormTop : public UIForm {
public:
    // The numbers are also positions: SheetOf() casts the type to an index into Sheets().
    // Tournament is 3, so it must be the fourth entry there. A new sheet goes into this enum, into
    // the description below it and into Sheets() at the same place, or SheetOf() picks the wrong
    // entry or runs past the end.
    enum class SheetType : int32_t {
        TopPlayers = 0,
        TopSquads = 1,
        TopFriends = 2,
        Tournament = 3,
        TournamentTopPlayers = 4,
        OrvantaTV = 5
    };
    // Boost.Describe knows only the enumerators named here. One that is left out still compiles,
    // but has no name for code that goes by the description.
    BOOST_DESCRIBE_NESTED_ENUM(SheetType, TopPlayers, TopSquads, TopFriends, Tournament, TournamentTopPlayers,
                               OrvantaTV)

    static inline bool ShowAttackButton = false; // A developer may attack anybody from here.

    // The events without an argument say only that something has happened; a listener that needs
    // to know the sheet can read CurrentSheet().
    UIAction<> OnCloseEvent, CurrentSheetChangedEvent, TopPlayersButtonClickedCallback, TopSquadsButtonClickedCallback;
    UIAction<> TopFriendsButtonClickedCallback, TournamentButtonClickedCallback;
    UIAction<> TournamentTopPlayersButtonClickedCallback, OrvantaTVEvent;
    UIAction<> TopPlayerScrollPopulatedEvent, TournamentTopPlayerScrollPopulatedEvent;
    UIAction<> NotInSquadMessageEvent, NotInTopSquadsMessageEvent;
    // With a player's name.
    UIAction<std::string> OnVisitEvent, OnProfileEvent, OnAttackEvent, InviteToSquadEvent;
    // Optional, because a chosen player may be in no squad. _playerSquadId has the same type and
    // can be passed on as it is.
    UIAction<std::optional<int32_t>> OnViewSquadEvent; // a squad's id
    UIAction<> SquadEventRegisterEvent, SquadEventInfoEvent, AllTournamentRewardsEvent, OpenHallOfFameFormEvent;
    UIAction<> TournamentStateTimeBecameInThePastEvent, InviteFriendEvent, FacebookClickEvent;
    UIAction<> LeaderBoardEvent; // of a platform that has some of its own: its template adds the button
    UIAction<Handle<ZO_Btn>> TournamentRegistrationButtonSetActiveEvent; // none: it is hidden

    // These handles are also named in the description at the end of the class. Whoever renames,
    // adds or removes one must change that list too, or reflection will not know it.
    Handle<ZO_Btn> TopPlayersButton, TopSquadsButton, TopFriendsButton, TournamentButton, TournamentTopPlayersButton;
    Handle<ZO_Btn> OrvantaTVButton, FindButton;
    Handle<SceneObject> TopPlayersSheet, TopSquadsSheet, TopFriendsSheet, TournamentSheet, TournamentTopPlayersSheet;
    Handle<SceneObject> OrvantaTVSheet;
    Handle<UIScrollList> TopPlayersScroll, TopSquadsScroll, TopFriendsScroll, TournamentTopSquadsScroll;
    Handle<UIScrollList> TournamentTopPlayersScroll;
    Handle<ZoText> TopPlayersLoadingText, TopSquadsLoadingText, TopFriendsLoadingText, TournamentTopSquadsLoadingText;
    Handle<ZoText> TournamentTopPlayersLoadingText, TopNameCounter;
    Handle<UIButtonsMenu> SelectedItemWidgetMenu;
    Handle<UIOrvantaTVWidget> OrvantaTVWidget;
    int32_t SheetsActiveButtonsYOffset = 10; // so far does the open sheet's button stand above the others
    Handle<ZoText> TournamentSheetSquadSeasonName, TournamentSheetTimeTextSprite, TournamentSquadCompetitionEndsInText;
    Handle<ZoText> SquadEventRegistrationStatusLabel, TournamentGeneratedAtText;
    Handle<ZoText> TournamentTopPlayersGeneratedAtText, TournamentLastSeasonMembersText;
    Handle<Image> TournamentSheetProgressForSquadTourney;
    Handle<SceneObject> SquadEventRegisterLayout, SquadEventRegisterButtonEffect, TournamentPrizes;
    Handle<ZoText> SquadEventRegisterHindrance; // why the button is grey
    Handle<SceneObject> NotificationOnTournamentButtonLayout, NotificationOnSquadEventRegisterButton;
    Handle<ZO_Btn> SquadEventRegisterButton;
    Handle<SceneObject> FirstInviteGroup; // in place of the button, until somebody is invited
    Handle<ZO_Btn> InviteButton, FacebookButton;
    Handle<ZoText> InviteRewardCounter;
    Handle<UIScrollList> InviteAchievementsScroll;
    std::vector<Handle<ZoText>> tournamentSheetPlacesPrizeTextsTop5Squads, PlacesPrizeTextsTop5Squads;
    Handle<SceneObject> SquadCompetition; // above the squads
    Handle<ZoText> SquadCompetitionTitleText, TimeTextSprite;

    // -1 stands for no row, since 0 is a valid index. There are two because the player can stand
    // at different places in the two rankings, for example at row 4 in one while absent, -1, from
    // the other.
    int32_t MyIndex = -1, MyTournamentTopIndex = -1; // the player's own rows

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    void RefreshTopPlayers(const std::vector<Ref<TopUserViewModelBase>>& rows); // none: their ranking is not ready
    void RefreshSquadInfo(const std::vector<Ref<TopSquadViewModelBase>>& rows);
    void UpdateInviteRewardCounter(int32_t invitedFriends, bool canShowInvite);
    void RefreshFriendsTab(const std::vector<Ref<QuestDetails>>& quests);
    void RefreshInviteAchievements(const std::vector<Ref<QuestDetails>>& quests);
    void ShowFriendsAreMissing(); // The server has not answered.
    void UpdateTopFriendsScrollData(const std::vector<Ref<TopPlayersItem>>& rows);
    void UpdateTournamentSquadInfoData(const std::vector<Ref<SquadInfo>>& rows);
    // Unlike the other lists, this one comes with the index of the player's own row, so the caller
    // must count it in the same rows that it passes.
    void UpdateTournamentTopPlayersData(const std::vector<Ref<TopPlayersItem>>& rows, int32_t myIndex);
    void ScrollToPlayer(std::string_view name);

    // UIFormTop.Tournament.cpp
    void ShowSquadCompetition(const std::optional<Halvex::SquadChallengeStatusResponse>& status); // none: unknown
    void RefreshTournamentSheetWithoutTop(const Ref<SquadTournamentData>& data, bool isSquadCommander);
    void RefreshTournamentSheetProgressForSquadTourney();
    void SetTournamentTabButtonActive(bool value);
    void SetTournamentTopPlayersTabButtonActive(bool value);
    void SetNotificationForTournamentTab(bool show);
    void SetNotificationForRegistrationButton(bool show);
    void UpdateTournamentTopGeneratedAt(const tops::TournamentTopsData& data);

    // The six tab handlers differ only in what they pass: the sheet to open and the event of that
    // tab. A change in how tabs behave belongs in OpenSheet(), not in six places.
    void OnTopPlayersButtonClicked() { OpenSheet(SheetType::TopPlayers, TopPlayersButtonClickedCallback); }
    void OnTopSquadsButtonClicked() { OpenSheet(SheetType::TopSquads, TopSquadsButtonClickedCallback); }
    void OnTopFriendsButtonClicked() { OpenSheet(SheetType::TopFriends, TopFriendsButtonClickedCallback); }
    void OnTournamentButtonClicked() { OpenSheet(SheetType::Tournament, TournamentButtonClickedCallback); }
    void OnTournamentTopPlayersButtonClicked() {
        OpenSheet(SheetType::TournamentTopPlayers, TournamentTopPlayersButtonClickedCallback);
    }
    void OnOrvantaTVButtonClicked() { OpenSheet(SheetType::OrvantaTV, OrvantaTVEvent); }
    // From here down to OnHallOfFameClick() the handlers pass the tap on and change nothing in the
    // form themselves. What comes of it, such as a registration, is seen only when somebody calls
    // the form's public methods with new data.
    void OnSquadEventRegisterClickedHandler() { InvokeUIAction(SquadEventRegisterEvent); }
    void OnSquadEventInfoClickedHandler() { InvokeUIAction(SquadEventInfoEvent); }
    void OnAllRewardsButtonClicked() { InvokeUIAction(AllTournamentRewardsEvent); }
    void OnInviteFriendClicked() { InvokeUIAction(InviteFriendEvent); }
    void FacebookButtonClick() { InvokeUIAction(FacebookClickEvent); }
    void LeaderBoardClicked() { InvokeUIAction(LeaderBoardEvent); }
    void OnHallOfFameClick() { InvokeUIAction(OpenHallOfFameFormEvent); }
    void FindButtonClicked();
    void CloseButtonClicked();
    // One handler serves many rows or menu entries, so the sender is what tells them apart.
    void TopPlayersItemClicked(Component* sender);
    void TypedItemClicked(Component* sender);
    void InviteToSquadClicked(Component* sender);
    void MenuItemClicked(Component* sender);

private:
    struct Sheet { // what there is of one sheet
        // References to handles, not copies: a Sheet sees what the handle holds at the moment it
        // is read, and must not outlive it. Sheets() therefore has to bind them to handles that
        // stay, such as the form's own fields, and not to temporaries.
        const Handle<ZO_Btn>& Button;
        const Handle<SceneObject>& Content;
        const Handle<UIScrollList>& List;
        const Handle<ZoText>& Loading;
        std::string Caption;
        bool OfSquads = false;
    };
    std::vector<Sheet> Sheets() const; // in the order of their types
    // Returns a copy, as the vector from Sheets() is a temporary and gone when the statement ends.
    // The index is not checked, so a number cast to SheetType must lie between 0 and 5.
    Sheet SheetOf(SheetType type) const { return Sheets()[static_cast<size_t>(type)]; }
    void OpenSheet(SheetType sheet, const UIAction<>& clicked);
    void SetupSheetsButtons();
    // The rows are taken by value, so a caller can move its list in. whenEmpty is only a view: its
    // text has to live until the call returns.
    void Fill(const Sheet& sheet, ScrollItems rows, std::string_view whenEmpty);
    void ScrollPopulated(UIScrollList& list);
    void FindMeInTopSquads();

    // UIFormTop.Tournament.cpp
    void SetupSquadEventRegisterLayout(bool isSquadCommander);
    void RefreshTournamentSheetInfo();
    void SetSquadTournamentName(const std::optional<Halvex::SquadChallengeStatusResponse>& status);
    // Static, so it can use nothing of the form: what it knows of the tournament must be in data.
    static std::string GetTimerTextOnNoneOrFinishedState(const SquadTournamentData& data);
    static bool ShowTournamentLastSeasonMembersLabel();
    void OnTimeBecameInThePast(ZoText& text);
    using SquadPlacesRewards = std::map<int32_t, std::vector<Ref<PassRewardDataItem>>>;
    // Returns a reference, so the map must live on after the call; _squadPlacesRewards is the
    // field that keeps it.
    const SquadPlacesRewards& GetTopSquadsRewardItems();
    void UpdateTournamentTop5SquadsPrizesValues();

    // UIFormTop.Menus.cpp
    void TopUserClicked(TopUserViewModelBase& row);
    void TopSquadClicked(TopSquadViewModelBase& row);
    // Works as a switch. The result parts the two cases for the caller: true after a first tap,
    // when a menu can follow, and false after a second tap on the same row, when nothing is left
    // to act upon.
    bool Choose(UITopRowWidget& row); // false: it was chosen, and is so no more
    bool SquadButtonIsVisible(const TopPlayersItem& player) const;
    void CreateTopPlayerContextMenu(RectTransform& target, bool showInviteToSquadButton);
    void CreateTopSquadContextMenu(RectTransform& target);
    void HideButtonsMenu(bool animation);
    void ResetSelectedInfo();
    void ScrollMoved(UIScrollList& list);
    void MouseWheelHappend(UIScrollList& list);

    // Until another sheet is set, CurrentSheet() answers with the second one, not the first.
    SheetType _currentSheet = SheetType::TopSquads;
    SheetButtons _sheetButtons;
    // This field and the next four describe one choice and must be set and cleared together. A
    // name or squad id left over from an earlier row would send the next menu action to the wrong
    // player or squad.
    std::string _playerName; // of the chosen row
    std::optional<int32_t> _playerSquadId;
    // Held by Ref, so the data of the chosen row stays alive even if its list is filled anew while
    // the menu is open.
    Ref<TopUserViewModelBase> SelectedTopUserItem;
    Ref<TopSquadViewModelBase> SelectedTopSquadItem;
    Handle<UITopRowWidget> _lastSelectedWidget;
    Ref<SquadTournamentData> _tournamentData;
    // The optional tells "not made yet" from "made, but empty": an empty map is a valid result and
    // need not be built again.
    std::optional<SquadPlacesRewards> _squadPlacesRewards; // made once
    // The lists are the bases, then the public, protected and private members. The last two are
    // empty, so the chosen row and the other private state stay out of reflection, and the events
    // are not listed either. A handler stands here by its bare name, which works only while it has
    // no overload.
    BOOST_DESCRIBE_CLASS(
        UIFormTop, (UIForm),
        (TopPlayersButton, TopSquadsButton, TopFriendsButton, TournamentButton, TournamentTopPlayersButton,
         OrvantaTVButton, FindButton, TopPlayersSheet, TopSquadsSheet, TopFriendsSheet, TournamentSheet,
         TournamentTopPlayersSheet, OrvantaTVSheet, TopPlayersScroll, TopSquadsScroll, TopFriendsScroll,
         TournamentTopSquadsScroll, TournamentTopPlayersScroll, TopPlayersLoadingText, TopSquadsLoadingText,
         TopFriendsLoadingText, TournamentTopSquadsLoadingText, TournamentTopPlayersLoadingText, TopNameCounter,
         SelectedItemWidgetMenu, OrvantaTVWidget, SheetsActiveButtonsYOffset, OnTopPlayersButtonClicked,
         OnTopSquadsButtonClicked, OnTopFriendsButtonClicked, OnTournamentButtonClicked,
         OnTournamentTopPlayersButtonClicked, OnOrvantaTVButtonClicked, FindButtonClicked, CloseButtonClicked,
         TopPlayersItemClicked, TypedItemClicked, InviteToSquadClicked, MenuItemClicked, TournamentSheetSquadSeasonName,
         TournamentSheetTimeTextSprite, TournamentSquadCompetitionEndsInText, SquadEventRegistrationStatusLabel,
         TournamentGeneratedAtText, TournamentTopPlayersGeneratedAtText, TournamentLastSeasonMembersText,
         SquadEventRegisterButtonEffect, TournamentSheetProgressForSquadTourney, SquadEventRegisterLayout,
         SquadEventRegisterHindrance, TournamentPrizes, NotificationOnTournamentButtonLayout,
         NotificationOnSquadEventRegisterButton, SquadEventRegisterButton, tournamentSheetPlacesPrizeTextsTop5Squads,
         OnSquadEventRegisterClickedHandler, OnSquadEventInfoClickedHandler, OnAllRewardsButtonClicked,
         OnHallOfFameClick, LeaderBoardClicked, FirstInviteGroup, InviteButton, InviteRewardCounter,
         InviteAchievementsScroll, PlacesPrizeTextsTop5Squads, SquadCompetition, SquadCompetitionTitleText,
         TimeTextSprite, OnInviteFriendClicked, FacebookButton, FacebookButtonClick),
        (), ())
};

} // namespace orvanta
