/*
 * Declares the tool behind one UIFormTop, whose sheets cover players, squads, friends and the
 * squad tournament. The sheet it works on is kept in _sheet, the one piece of state that Save
 * hands out and that a saved value can bring back. Loading goes through tasks, while the Refresh
 * and Fill methods that take a UIFormTop need a form that exists. The friends and tournament parts
 * are defined in source files of their own but share the fields below.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/leaderboards/TopHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/leaderboards/UIFormTop.h"

namespace orvanta {

class AnalyticsHelpers;
class Friend;
class SocialNetwork;
class TvSheet;
class ZoIdWebGLLib;

// The window of the leaderboards. Its sheets are filled when they open; services keep what they hold.
class TopTool : public ToolBase {
public:
    // What a caller can ask for besides the sheet. A default-built Data asks for no arrow and
    // carries a time of 2 seconds.
    struct Data {
        std::string PlayerToScroll;
        bool PointArrowToRegistrationButton = false;
        int32_t PointArrowToRegistrationButtonTime = 2; // seconds
    };

    TopTool(MapView* view, UIFormTop::SheetType sheet, Data data, ZoIdWebGLLib& webPortal, AnalyticsHelpers& analytics,
            SocialNetwork& facebook);
    // Defined in a source file because _tv is a unique_ptr to a type that is only forward declared
    // here; deleting it needs the whole TvSheet.
    ~TopTool() override;
    static Ref<TopTool> Create(MapView* view, UIFormTop::SheetType sheet);
    static Ref<TopTool> GetTool(MapView* view, const Value& data); // from what Save gave
    // For so long an arrow points at the button that registers the squad.
    static Ref<TopTool> CreateForTournamentRegistration(MapView* view, float arrowSeconds);
    // Only the number of the sheet is kept, so a scroll target or an arrow does not survive.
    // Renumbering SheetType would make an already saved number open another sheet.
    Value Save() override { return static_cast<int32_t>(_sheet); }
    Task<> SetupTool(CancellationToken token) override; // until the window stands open

private:
    using Sheet = UIFormTop::SheetType;
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    void SetupFormTop(UIFormTop& form);
    void Remember(const UIAction<>& clicked, Sheet sheet);
    void CurrentSheetHandler();
    // Like the other loading tasks, this can finish well after it began, and _sheet may name
    // another sheet by then.
    Task<> LoadTopUsers();
    Task<> LoadTopSquads();
    Task<> LoadSquadCompetition();
    void RefreshTopUsers(UIFormTop& form);
    void RefreshTopSquads(UIFormTop& form);
    void OnVisit(const std::string& name);
    void OnAttack(const std::string& name);
    void LeaderBoardHandler();
    void ViewSquadHandler(std::optional<int32_t> squadId);
    void InviteToSquadHandler(const std::string& name);

    // TopTool.Friends.cpp
    void SetupFriends(UIFormTop& form);
    void ListenToFriends(bool listen);
    Task<> FindOutWhoMayInvite();
    void UpdateInviteRewardCounter();
    void UpdateInviteAchievements();
    void ClaimInviteAchievementHandler(const Ref<QuestDetails>& quest);
    void FillFriendsTop();
    Task<> BindFriendsAndRefreshScroll();
    void RefreshFormByBindedFriends(UIFormTop& form, const std::vector<Ref<Friend>>& friends);
    static std::vector<Ref<TopPlayersItem>>
    ConvertFriendsToTopPlayerItemDataType(const std::vector<Ref<Friend>>& friends);
    Task<> InviteFriends();
    Task<bool> TryInviteFriendsBySocial(); // false: not by the web portal
    Task<> ShareInviteUrl();

    // TopTool.Tournament.cpp
    void SetupTournament(UIFormTop& form);
    void ListenToTournament(bool listen);
    void ControlTournamentTabButtonsActivity(UIFormTop& form);
    void SetNotifications(UIFormTop& form);
    static bool IsCommander();
    void SetupSquadTournamentLayouts();
    void RefreshTournamentSheetTimerProgress();
    void OnTournamentStateTimeBecameInThePastEventHandler();
    // Static, so the request cannot depend on which sheet is open or on other fields of the tool.
    static TopHelper::RequestParams TournamentTopsRequest(bool force);
    Task<> LoadTournamentTops(bool force);
    void FillTournamentTops(UIFormTop& form);
    void FillTournamentTopSquads(UIFormTop& form, const tops::TournamentTopsData& data);
    void FillTournamentTopPlayersForm(UIFormTop& form, const tops::TournamentTopsData& data);
    void NotInTopSquadsMessage();
    void SquadsTournamentRegisterEventHandler();
    void RegisterSquad();
    void PointToUITargetByArrow(ZO_Btn* target);
    // As a task with a token it can be cancelled while it still waits.
    Task<> HideUITargetArrow(CancellationToken token);
    void StopPointToUITargetByArrow();

    // These three are held by reference, so they have to outlive the tool.
    ZoIdWebGLLib& _webPortal;
    AnalyticsHelpers& _analytics;
    SocialNetwork& _facebook;
    Sheet _sheet;
    Data _data;
    std::unique_ptr<TvSheet> _tv;
    RunSlot _arrow;
    bool _canShowInvite = false;
    bool _shortUrlRequested = false; // An invitation is being made.
};

} // namespace orvanta
