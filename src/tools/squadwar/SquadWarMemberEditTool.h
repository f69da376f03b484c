/*
 * Declares a tool that works on one squad war member, handed over as a record, a side flag and an
 * action type. The setup data goes in through Create or the constructor, while GetTool builds a
 * tool from a saved value. Its handlers take squad changes, chat messages, online updates and
 * battles, and its tasks refresh the form and deal with requesting, donating and removing units.
 */
#pragma once

#include "net/Fwd.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class AvailableTechnologyItem;
class ChatMessage;
class ChatNewSquadMessageSignal;
class ChatsHelper;
class HalvexGameChat;
class SignalBus;
class SquadWarMember;
class UIFormSelectedMemberInfo;

// Serves a member's base in a squad war: units for its defence, or the attacks on it.
class SquadWarMemberEditTool : public ToolBase {
public:
    // The values are written out and fixed to 32 bits, so a number keeps its meaning when another
    // action is added at the end.
    enum class ActionType : int32_t { donate = 0, request = 1, results = 2, attack = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(ActionType, donate, request, results, attack)
    struct ToolSetupData {
        Ref<SquadWarMember> MemberData;
        bool Enemy = false;
        ActionType Type{};
    };

    static Ref<SquadWarMemberEditTool> Create(MapView* view, ToolSetupData data);
    // From what Save gave; may be none
    static Ref<SquadWarMemberEditTool> GetTool(MapView* view, const Value& data);
    SquadWarMemberEditTool(MapView* view, ToolSetupData data, ChatsHelper& chats, HalvexGameChat& chat,
                           SignalBus& signalBus);
    ~SquadWarMemberEditTool() override;
    Value Save() override;

private:
    using Units = std::vector<Ref<AvailableTechnologyItem>>;
    void AddAllForms() override;
    void SetupForm(UIFormSelectedMemberInfo& form);
    void Listen(bool listen) override;

    Task<> RefreshForm();
    void RefreshUnits();
    Units GetUnits() const;
    Task<Ref<ChatMessage>> GetRequestMessage();
    std::string GetLastEnteredRequestMessage() const;
    bool IsOwnRequest(const ChatMessage& message) const;

    Task<> ShowDonateUnitsForm();
    void RefreshRequestButton();
    void AskForUnits();
    void SendRequestDonate(const Value&) override;
    void AskToRemove(Units units);
    void PerformRemoveUnits(const Units& units);

    void SquadInfoChanged();
    void SquadChanged();
    void NewMessageHandler(const ChatNewSquadMessageSignal& signal);
    void OnlineUpdated(const std::string& uid);
    void SquadWarBattle(const Halvex::SquadWarBattleResponse& battle);

    ToolSetupData _data;
    // These three are references and not owned, so the services must outlive the tool.
    ChatsHelper& _chats;
    HalvexGameChat& _chat;
    SignalBus& _signalBus;
};

} // namespace orvanta
