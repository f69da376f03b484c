/*
 * Declares the tool behind the squad window, which shows either the player's squad with its chat
 * (ControlForm) or the form for finding and creating one (JoinForm). It is both a ToolBase and an
 * ISquadChat, so the same object takes part in the chain of tools and receives the chat's
 * refreshes, scrolling and online changes. The private handlers are split over four source files
 * but share the fields at the end: the building, the helpers, the job slots and the cached request
 * values. User changes and donated units both lead to UpdateUserStatus, so that status has one way
 * of being refreshed.
 */
#pragma once

#include "features/chat/IChats.h"
#include "features/squad/SquadMembersHelper.h"
#include "tools/chain/ToolBase.h"
#include "tools/chat/ChatActions.h"
#include "ui/squad/UIFormSearchJoinCreateSquad.h"
#include "ui/squad/UIFormSquadControl.h"

namespace orvanta {

class ChatsHelper;
class SquadCreateAction;
class SquadHelper;
class UIFormSquadTrophy;

// The squad of the player with its chat, or the way into one. It is also where the other windows of the squad open.
class SquadTool : public ToolBase, public ISquadChat {
public:
    // Both members have defaults, so an untouched value asks for no arrow and no particular sheet.
    // An empty Sheet differs from a chosen one, and code that reads it has to check first.
    struct OptionalParams {
        bool PointArrowToFragmentsButton = false;
        std::optional<UIFormSearchJoinCreateSquad::SheetType> Sheet;
    };

    static Ref<SquadTool> Create(MapView* view, MapObject* squadBuilding);
    // An overload and not a default argument: the member initialisers of a nested struct can't be
    // relied on in a default argument while the enclosing class is still incomplete.
    static Ref<SquadTool> Create(MapView* view, MapObject* squadBuilding, OptionalParams params);
    static Ref<SquadTool> GetTool(MapView* view, const Value& data); // from what Save gave; may be none
    SquadTool(MapView* view, Handle<MapObject> squad, OptionalParams params, ChatsHelper& chats,
              SquadHelper& squadHelper);
    ~SquadTool() override;

    Value Save() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    void OnBeforeChildRemoved(ToolBase& child) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override;

    void RefreshSquadData(); // The player has come into a squad.
    void UpdateRequestReinforcementTime();
    // Zero means "not worked out yet", so this drops the cached cost; it does not make the request
    // free.
    void ResetRequestCost() { _requestCost = 0; }
    void UpdateRequestsButton();
    void SendRequestDonate(const Value&) override;

    // ISquadChat
    bool SquadChatIsAvailable() const override { return true; }
    // Does nothing here, so a caller can't count on it for a later redraw. Messages reach this
    // tool through RefreshSquadChat.
    void SquadChatMarkNeedToRefresh() override {}
    bool SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const override;
    void SquadChatJumpTo(int32_t index) override;
    void SquadChatScrollTo(int32_t index) override;
    void SquadChatStepUp() override;
    void SquadChatMessageFadeout(const Ref<ChatMessage>& msg) override;
    void OnlineUpdated(const std::string& uid, bool ourMessageHandled) override;
    void RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) override;

protected:
    void AddAllForms() override;

private:
    using ControlForm = UIFormSquadControl;
    using JoinForm = UIFormSearchJoinCreateSquad;

    // The flag decides between subscribing and unsubscribing. Whatever is added for true needs its
    // removal for false, or an event could call a tool that is gone.
    void Listen(bool listen) override;
    void InitSquadData(bool force);
    void CloseSquadHandler() { Destroy(/*stopAllJobs=*/false); }

    // ---- The squad (SquadTool.cpp)
    void SetupFormSquadControl(ControlForm& form);
    void SubscribeToMembers(ControlForm& form);
    void SubscribeToChat(ControlForm& form);
    void SquadInfoLoaded();
    void ShowSquad(ControlForm& form);
    void StatsChanged(); // The list shows his own level, too.
    void OnlineChecked();
    void UpdateUserStatus();
    void UpdateSquadMembersStatus();
    // The argument only makes the signature fit the event; the status is refreshed whoever has
    // changed.
    void OnUserChanged(const std::string&) { UpdateUserStatus(); }
    void UnitDonated(const std::string&, const std::string&) { UpdateUserStatus(); }
    void ServerHasRefused();
    void SquadIsNotCreated();
    void RequestExpired();
    void OurSquadInfo();
    void VisitHandler(std::string name);
    void AskToMute(std::string name);

    // ---- Its event and trophy (SquadTool.Event.cpp)
    void SubscribeToEventPlate(ControlForm& form);
    void SetupEventPlate();
    void SquadEventEnded();
    void RefreshSquadEventTasksCounter();
    void OpenTasks(std::string member); // "": the player's own
    void OpenTrophy();
    void SetupFormSquadTrophy(UIFormSquadTrophy& form);
    void RefreshTopPlayers();
    Task<> CheckHighlights();

    // ---- Its members (SquadTool.Members.cpp)
    void Run(const Ref<ActionBase>& action);
    Task<> InitWhenChanged();
    void ShowConnectingMsgBox(std::string_view text);
    void ChangeRole(ControlForm::RoleChange change);
    void AskAboutRole(ControlForm::RoleChange change);
    void AskToKick(std::string name);
    void AskAboutApplicant(const std::string& name, bool accept);
    void AskAboutAllApplicants(bool accept);
    void AnswerApplicants(const std::vector<std::string>& names, bool accept);
    void SquadLeaveHandler();
    void LeaveSquad();
    void SquadWarSetupHandler(std::string name);
    void SetWarParticipation(bool participates);
    void SquadRequestHandler();
    void OnSquadCardsFragmentsRequestEventHandler();
    void ControlRequestsButtonsTypeVisibility();

    // ---- The way into one (SquadTool.Joining.cpp)
    void SetupFormSearchJoinCreateSquad(JoinForm& form);
    Task<> InitJoinSquadSearch(CancellationToken token);
    void SearchSquadsHandler(std::string typed);
    // The text is taken by value because a coroutine keeps such parameters in its own frame. A
    // reference could dangle after the first suspension.
    Task<> SearchSquads(std::string text, CancellationToken token);
    void SquadInfoHandler(Ref<SquadInfo> squad);
    void CreateSquadHandler();
    Task<> ProcessCreateSquadInternal();
    bool CheckSquadName(std::string_view name); // It tells what is wrong.
    Task<bool> ValidateSquadParams(std::string name, std::string description);
    void AfterCreatedCallback();
    Task<> WaitForSquadCreation(CancellationToken token);
    void KillAllJobs();

    Handle<MapObject> _squad; // the building
    const OptionalParams _optionalParams;
    // Both helpers are held by reference and not owned, so they must outlive the tool.
    ChatsHelper& _chats;
    SquadHelper& _squadHelper;
    ChatActions _chatActions;
    RunSlot _squadFindToJoinJob, _squadSearchJob, _waitingForSquadCreationJob, _arrow;
    int32_t _requestCost = 0; // 0: not worked out yet
    int32_t _ownLevel = 0;    // as the list shows it; 0: not known yet
    // Three states: empty is not the same as false, so check for a value before using it as an
    // answer.
    std::optional<bool> _cardsRequestAvailable;
    bool _initialized = false, _visitClicked = false, _isConnecting = false; // a box says so
};

} // namespace orvanta
