/*
 * Declares the form for the player's own squad, with its member list, menus and chat. The helper
 * comes in through Construct, data through the Update methods, and the UIAction members carry the
 * player's choices out. A kick or a change of role is thus reported here and carried out by
 * whoever listens. The private state holds the rows, the sort mode, the marked row and the entries
 * of the menu, which the handlers share.
 */
#pragma once

#include "features/squad/SquadMembersHelper.h"
#include "sync/records/SquadInfo.h"
#include "ui/chat/UIChatFormBase.h"
#include "ui/scroll/ListPointers.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

class SquadEventHelper;
class UIBadgeWidget;
class UISquadControlMemberWidget;
class UISquadEventPlate;
class UISquadRequestButtons;

// The squad of the player: what it is, who is in it, and its chat.
class UIFormSquadControl : public UIChatFormBase {
public:
    // None and ByFame give the same order. ByFame, like the other special modes, also sends the
    // list to the top at each refresh.
    enum class SortSpecialMode : int32_t { None = 0, ByFame = 1, ByActivity = 2, ByDonate = 3 };
    struct RoleChange {
        std::string Member;
        SquadMemberRole Role{};
        // The new role alone does not show the direction: sergeant is reached by promoting a
        // recruit as well as by demoting a major.
        bool IsPromotion = false;
    };

    ~UIFormSquadControl() override;
    // Only the address is kept, so the helper must live as long as the form uses it. This has to
    // be called before squad data arrives, because ShowsTournament relies on the pointer.
    void Construct(SquadEventHelper& squadEventHelper) { _squadEventHelper = &squadEventHelper; }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    UIAction<> OnCloseEvent, OnInviteToSquad, OnLeaveSquadEvent, OnSquadInfoEvent, OnSquadLevelEvent;
    UIAction<> OnAcceptAllEvent, OnRejectAllEvent, OnSquadRequestEvent, OnSquadCardsFragmentsRequestEvent;
    UIAction<> ChatFullScreenEvent, SquadEventProgressInfoButtonClickedEvent, SquadEventGroupRankClickedEvent,
        SquadEventGroupLogClickedEvent;
    UIAction<bool> SquadEventGroupTasksClickedEvent;    // whether the event runs
    UIAction<> OnCommanderMessageEvent, OnMessageEvent; // with what ToolBase::CommanderMessageHandler reads
    UIAction<std::string> OnProfileEvent, OnVisitEvent, OnAcceptMenuEvent, OnRejectMenuEvent, OnKickEvent,
        OnSquadWarSetup, OnMuteEvent, ActiveTaskShowInfoEvent; // the member
    UIAction<RoleChange> OnChangeRoleEvent;
    UIAction<Ref<SquadMember>> OnWatchLiveReplay;
    UIAction<RectTransform*> OnPlayersInSquadShowInfoEvent, OnSquadNeedFameShowInfoEvent,
        SquadEventGroupInfoClickedEvent; // where to tell

    // The squad
    void UpdateSquadInfoData(const Ref<SquadInfo>& data); // none while it is loading
    // This rebuilds the rows without showing them; UpdateScrollSquadMembers has to follow.
    void UpdateScrollMembersData(const Ref<SquadInfo>& data);
    void UpdateScrollSquadMembers();
    void ShowLoadingMessageAndHideContent();
    // Sorts and shows the rows already held, so a change of mode needs no new data.
    void SetSortingSpecialMode(SortSpecialMode mode);

    // Its chat
    void UpdateChatScrollList(const Messages& messages, Callback<void()> callback);
    void ClearChatScroll() { ForgetChat(*ChatScrollList); }
    void ShowLoadingMessage();

    Handle<ZoText> SquadNameText, SquadLevelCircleCounter, SquadInfoCountersMembersSprite, SquadInfoCountersFameSprite,
        SquadInfoCountersRequiredFameSprite, TournamentScoreCounter, LoadingSprite;
    Handle<Image> SquadTypeSprite;
    std::string OpenedSquadSpriteId, ClosedSquadSpriteId, InviteOnlySquadSpriteId;
    Handle<UIBadgeWidget> ChatPanelBadge;
    Handle<SceneObject> SquadInfoContentGroup, SquadLevelGroup;
    Handle<SceneObject> TournamentModeGroup, DefaultModeGroup; // the squad's score, or its fame
    Handle<UILostApprenticeRequestsPointer> LostApprenticeRequestsPointer, LostLiveReplaysPointer;
    Handle<UILostRequestsPointer> LostRequestPointer;
    Handle<UISquadEventPlate> EventPlate;
    Handle<UISquadRequestButtons> RequestButtons;
    Handle<UIScrollList> SquadMembersScrollList, ChatScrollList;
    Handle<ZO_Btn> SortSquadMembersButton;
    Handle<SceneObject> FiltersPanel; // over the chat, until something else is touched

    void CloseButtonClicked() { Tell(OnCloseEvent); }
    void SquadMemberItemClicked(Component* sender);
    void SquadMemberItemWatch(Component* sender);
    void SquadInfoPlateMenuButtonClicked(Component* sender);
    void OnSortSquadMembersButtonClicked();
    void MenuItemClicked(Component* sender);
    void AcceptAllClicked() { Tell(OnAcceptAllEvent); }
    void RejectAllClicked() { Tell(OnRejectAllEvent); }
    void OnPlayersInSquadShowInfo(Component* sender) { TellBeside(sender, OnPlayersInSquadShowInfoEvent); }
    void OnSquadNeedFameShowInfo(Component* sender) { TellBeside(sender, OnSquadNeedFameShowInfoEvent); }
    void SquadEventGroupInfoClicked(Component* sender) { TellBeside(sender, SquadEventGroupInfoClickedEvent); }
    void OnFiltersClicked();
    void ChatFullScreenClicked() { Tell(ChatFullScreenEvent); }
    void SquadEventGroupTasksClicked();
    // The rank, log and progress handlers do not go through Tell, so an open menu and the marked
    // row stay as they are.
    void SquadEventGroupRankClicked() { InvokeUIAction(SquadEventGroupRankClickedEvent); }
    void SquadEventGroupLogClicked() { InvokeUIAction(SquadEventGroupLogClickedEvent); }
    void SquadEventProgressInfoButtonClicked() { InvokeUIAction(SquadEventProgressInfoButtonClickedEvent); }
    void RequestButtonClicked() { Tell(OnSquadRequestEvent); }
    void RequestCardsFragmentsButtonClicked() { Tell(OnSquadCardsFragmentsRequestEvent); }
    void YesButtonClicked(Component* sender);
    void NoButtonClicked(Component* sender);
    void ChatMessageWidgetMenuButtonClicked(Component* sender);

protected:
    UIScrollList* ActiveChatScroll() const override { return ChatScrollList.Get(); }
    bool HistoryIsCompleted() const override;
    bool ScrollsToNewest() const override { return true; }
    // Overrides a hook of the chat base and also answers the wheel and drags on the member list,
    // so touching that list ends both the menu and the input.
    void OnListTouched() override;

private:
    using Rows = std::vector<Ref<SquadMember>>;
    // Text labels the button and also identifies it after a click, so it must be unique within a
    // menu. As a view it owns nothing: a string built on the spot would be gone by the time the
    // entry is used.
    struct Entry {             // of a menu
        std::string_view Text; // of the text table
        Callback<void()> Choose;
        bool IsGray = false, IsSelected = false;
    };
    using Entries = std::vector<Entry>;

    // The menu is closed before the action goes out, so that a menu opened by a listener is not
    // closed again by this click.
    void Tell(const UIAction<>& action) {
        ClearSelectedInfo();
        InvokeUIAction(action);
    }
    void Listen(bool listen);
    void TellBeside(Component* sender, const UIAction<RectTransform*>& action);
    void ClearSelectedInfo();
    // A null list switches from automatic alignment to the given one. The entries are taken by
    // value and moved into _entries.
    void ShowMenu(Entries entries, RectTransform& beside, UIScrollList* list,
                  UIButtonsMenu::VerticalAlingmentMode alignment = UIButtonsMenu::VerticalAlingmentMode::Bottom);
    Entries EntriesForPlayer(const SquadMember& member);
    Entries EntriesFor(const SquadMember& member);
    void AddRoleEntries(Entries& entries, const std::string& name, SquadMemberRole own, SquadMemberRole role);
    void SortRows();
    bool ShowsTournament() const;
    void OnMembersPopulated(UIScrollList& list);
    void OnMembersMoved(UIScrollList& list);
    void OnActiveTaskClicked(UISquadControlMemberWidget& row);

    SquadEventHelper* _squadEventHelper = nullptr;
    Ref<SquadInfo> _squadInfoData;
    // The rows handed to the list, in the order of SortRows and with the separator for applicants
    // among them. The members are shared with the squad record.
    Rows _squadMembersScrollItemData;
    SortSpecialMode _sortingSpecialMode = SortSpecialMode::None;
    // Null while no row is marked. OnLateFrame watches the menu only when this is set.
    Handle<UISquadControlMemberWidget> _selectedSquadMemberWidget;
    Entries _entries; // of the menu that is open
    // _firstRefresh is spent by the first refresh that has rows and no special mode. _jumpsToTop
    // carries the decision from the refresh to OnMembersPopulated.
    bool _firstRefresh = true, _jumpsToTop = false;
    // A new handle or click handler stays unknown to generic code until it is listed here. The
    // actions are not listed.
    BOOST_DESCRIBE_CLASS(
        UIFormSquadControl, (UIChatFormBase),
        (SquadNameText, SquadLevelCircleCounter, SquadInfoCountersMembersSprite, SquadInfoCountersFameSprite,
         SquadInfoCountersRequiredFameSprite, TournamentScoreCounter, LoadingSprite, TournamentModeGroup,
         DefaultModeGroup, LostApprenticeRequestsPointer, LostLiveReplaysPointer, LostRequestPointer, SquadTypeSprite,
         OpenedSquadSpriteId, ClosedSquadSpriteId, InviteOnlySquadSpriteId, ChatPanelBadge, SquadInfoContentGroup,
         SquadLevelGroup, EventPlate, RequestButtons, SquadMembersScrollList, ChatScrollList, SortSquadMembersButton,
         FiltersPanel, OnFiltersClicked, CloseButtonClicked, SquadMemberItemClicked, SquadMemberItemWatch,
         SquadInfoPlateMenuButtonClicked, OnSortSquadMembersButtonClicked, MenuItemClicked, AcceptAllClicked,
         RejectAllClicked, OnPlayersInSquadShowInfo, OnSquadNeedFameShowInfo, ChatFullScreenClicked,
         SquadEventGroupInfoClicked, SquadEventGroupTasksClicked, SquadEventGroupRankClicked, SquadEventGroupLogClicked,
         SquadEventProgressInfoButtonClicked, RequestButtonClicked, RequestCardsFragmentsButtonClicked,
         YesButtonClicked, NoButtonClicked, ChatMessageWidgetMenuButtonClicked),
        (), ())
};

} // namespace orvanta
