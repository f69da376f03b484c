#pragma once

#include "config/ColorsValues.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/Value.h"
#include "model/world/PassRewardData.h"
#include "sync/records/Badge.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

enum class InboxMessageType : int32_t {
    InviteToSquadMessage,
    DefaultMessage,
    MessageFromSquad,
    ShopInventory,
    LowMemoryMessage
};
BOOST_DESCRIBE_ENUM(InboxMessageType, InviteToSquadMessage, DefaultMessage, MessageFromSquad, ShopInventory,
                    LowMemoryMessage)

enum class InboxMessagePriority : int32_t { Highest = 2, High = 1, Normal = 0, Low = -1 };
BOOST_DESCRIBE_ENUM(InboxMessagePriority, Highest, High, Normal, Low)

// One message of the inbox, of the server or of the client itself.
class InboxMessage : public RefCounted, public IDisplayName, public IScrollItemData {
public:
    InboxMessageType type{};
    InboxMessagePriority priority{};
    bool show_button = false;
    ColorsValues button_color{};
    std::string button_text;
    std::string image_id;
    bool image_preserve_aspect = false;
    std::string text;
    std::string title;
    std::vector<std::string> text_params;
    std::vector<std::string> title_params;
    int64_t applied_at = 0;
    Ref<Dictionary> action;
    std::string sender_name;
    Ref<UserParams> sender_user_params;
    int32_t action_id = 0;
    bool empty_timer_strings = false;
    bool alternative_timer_strings = false;
    std::string time_in_past_string;
    std::string time_in_future_string;
    std::string questId;
    std::string sound_id;
    bool google_quest = false;
    int32_t squad_id = 0;
    Ref<Badge> squad_badge;
    bool time_without_sec = false;
    bool dont_remove = false;
    bool notification_only = false;
    Ref<PassRewardDataItem> reward;
    bool hide_if_time_param_in_past = true;
    int32_t code = 0;
    bool subscription = false;
    int32_t container_code = 0;
    Ref<PassRewardData> pass_reward;

    using Type = InboxMessageType;
    using Priority = InboxMessagePriority;

    InboxMessage();
    ~InboxMessage() override;
    std::string Name() const override { return {}; }
    std::string GetDisplayName() const override;

    // The same text has the same id on every device and run, whatever time stands in it: ids of seen messages are kept.
    int32_t GetId() const;
    int32_t GetIdWithActionId() const;
    // By which a player is told of it. It is never the first id, which former versions have kept.
    int32_t GetIdWithGoods() const;
    static std::string RemoveTimeParameter(std::string_view value);

    // Whether the time that its text shows has come; the flag tells that there is one.
    bool HasTimeParameterAndInThePast(bool& hasHideControllableTimeParameters) const;

    BOOST_DESCRIBE_CLASS(InboxMessage, (),
                         (type, priority, show_button, button_color, button_text, image_id, image_preserve_aspect, text,
                          title, text_params, title_params, applied_at, action, sender_name, sender_user_params,
                          action_id, empty_timer_strings, alternative_timer_strings, time_in_past_string,
                          time_in_future_string, questId, sound_id, google_quest, squad_id, squad_badge,
                          time_without_sec, dont_remove, notification_only, hide_if_time_param_in_past, code,
                          subscription, container_code),
                         (), ())

private:
    std::string Goods() const; // as a key; "": it brings nothing
    void GenerateIds() const;
    mutable std::optional<int32_t> _id, _idWithActionId, _idWithGoods;
};

class FormSocialItem : public RefCounted, public IScrollItemData { // one link of the settings screen
public:
    std::string Name() const override { return SocialIconKey; }
    std::string SocialIconKey, SocialTitle, Text, SocialUrl;
};

} // namespace orvanta
