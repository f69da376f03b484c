#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "net/hub/GameMessageEntry.h"
#include "sync/records/Badge.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class OnlineAndVersion;
class UnitDetails;

// One entry of a chat. It travels as JSON inside the entry of the realtime server; the short keys are those of that
// text. A request for units tells little itself: how much is open stands in the sender's online record.
class ChatMessage : public RefCounted, public IDisplayName, public IScrollItemData {
public:
    int64_t id = 0;
    ChatMessageMode type{};
    std::string message;
    std::vector<std::string> message_params;
    std::string sender_uid;
    std::string sender_name;
    int32_t sender_level = 0;
    int32_t sender_squad_role = 0;
    std::string sender_squad_name;
    int32_t timestamp = 0;
    bool fragment = false;
    bool special_event = false;
    std::string replay_ident;
    std::string attacker_squad;
    Ref<Badge> attacker_squad_badge;
    std::string attacker_name;
    Ref<UserParams> attacker_user_params;
    std::string defender_name;
    Ref<UserParams> defender_user_params;
    int32_t percent = 0;
    int32_t stars = 0;
    bool is_attack = false;
    int32_t ai_version = 0;
    int32_t trophy_count = 0;
    bool is_squad_war_replay = false;
    std::string yes_no_buttons_label;
    std::string yes_button_text;
    std::string no_button_text;
    Ref<UserParams> sender_user_params;
    std::string locale;
    int32_t damage_percent = 0;
    int32_t squad_id = 0;
    bool ignore = false;
    bool is_squad_war = false;
    int32_t squad_war_id = 0;

    bool ShowTranslation = false;                 // of the screen
    Ref<GameMessageEntry> HalvexGameMessageEntry; // what it was read from

    static constexpr DataName DataNames[] = {
        {"type", "tp"},         {"message", "msg"},      {"message_params", "msg_p"},    {"sender_uid", "s_u"},
        {"sender_name", "s_n"}, {"sender_level", "s_l"}, {"sender_squad_role", "s_q_r"}, {"sender_squad_name", "s_q_n"},
        {"timestamp", "ts"},    {"fragment", "fr"},      {"special_event", "spe"},       {"sender_user_params", "up"},
        {"locale", "loc"},      {"squad_id", "s_id"},    {"is_squad_war", "isw"},        {"squad_war_id", "swid"}};

    std::string Name() const override { return getIdent(); }
    std::string getIdent() const;
    bool IsItOurs() const;
    std::string GetLocalizedMessage() const;
    static std::string GetCurrentLocale();
    bool MessageCanBeTranslated() const;
    std::string GetDisplayName() const override;
    std::string GetDisplayAttackerName() const override;
    std::string GetDisplayDefenderName() const override;
    void SaveLastSquadChatMessageTimestamp() const;
    bool in_squad() const; // the sender still is
    bool MessageFromApprentice() const;

    // Requests for units, cards or event resources
    Ref<OnlineAndVersion> GetOnline() const; // the sender's record, none while it is not loaded
    bool OnlineLoaded() const;
    int32_t limit() const;
    int32_t limit_left() const;
    int32_t limit_donated() const;
    int32_t max_user_limit() const;
    int32_t user_limit() const; // how many more the player may give
    bool CanDonate() const { return user_limit() >= 1 && limit_left() > 0; }
    // The message says that the player's command center is too small.
    bool CanDonate(const UnitDetails& unit, std::string& errorMessage) const;
    bool RequestFullyDonated() const { return limit_left() < 1; }
    bool DonatedAtLeastOne() const;
    int32_t GetRequestedFragmentCode() const;
    int32_t GetSpecialEventCode() const;
    bool IsItSameRequest(std::string_view senderName, bool forSquadWar, int32_t squadWarId) const;

    // Fully donated requests fade out, in each chat window by itself.
    void SetFadeout(int32_t toolHash, bool value) { _fadeouts[toolHash] = value; }
    bool Fadeout(int32_t toolHash) const { return _fadeouts.Get(toolHash, false); }
    bool HasFadeoutInfo(int32_t toolHash) const { return _fadeouts.Contains(toolHash); }

    using Messages = std::vector<Ref<ChatMessage>>;
    static Ref<ChatMessage> CreateChatMessageForUser(std::string_view userName, bool squadWar, int32_t squadWarId);
    static void AddSpinnerMessage(Messages& messages); // there is one, at the end
    static Ref<ChatMessage> GetPreviousDonateMessage(const ChatMessage* message, const Messages& messages);

    BOOST_DESCRIBE_CLASS(ChatMessage, (),
                         (id, type, message, message_params, sender_uid, sender_name, sender_level, sender_squad_role,
                          sender_squad_name, timestamp, fragment, special_event, replay_ident, attacker_squad,
                          attacker_squad_badge, attacker_name, attacker_user_params, defender_name,
                          defender_user_params, percent, stars, is_attack, ai_version, trophy_count,
                          is_squad_war_replay, yes_no_buttons_label, yes_button_text, no_button_text,
                          sender_user_params, locale, damage_percent, squad_id, ignore, is_squad_war, squad_war_id),
                         (), ())

private:
    mutable std::string _ident;
    OrderedMap<int32_t, bool> _fadeouts;
};

} // namespace orvanta
