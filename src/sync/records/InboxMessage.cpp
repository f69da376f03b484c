/*
 * Computes the keys by which inbox messages are told apart, and checks whether the time in a
 * message's text has come. The three ids are made together on the first request for one of them
 * and then kept, so the fields that enter them must be filled before that.
 */
#include "sync/records/InboxMessage.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "features/inbox/InboxHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

InboxMessage::InboxMessage() : pass_reward(New<PassRewardData>()) {}
InboxMessage::~InboxMessage() = default;

std::string InboxMessage::GetDisplayName() const {
    return UserParams::NameWithTag(sender_user_params, sender_name);
}

// The optional, not the value, tells whether the id exists, so a hash of 0 counts as computed.
int32_t InboxMessage::GetId() const {
    if (!_id) GenerateIds();
    return *_id;
}

int32_t InboxMessage::GetIdWithActionId() const {
    if (!_idWithActionId) GenerateIds();
    return *_idWithActionId;
}

int32_t InboxMessage::GetIdWithGoods() const {
    if (!_idWithGoods) GenerateIds();
    return *_idWithGoods;
}

// Cuts from "#@" up to the nearest "##", both included: "Ends #@500##soon" becomes "Ends soon".
// The lazy match leaves text between two such parameters in place.
std::string InboxMessage::RemoveTimeParameter(std::string_view value) {
    static const Regex time("[#][@].*?[#]{2}");
    return time.Replace(value, "");
}

std::string InboxMessage::Goods() const {
    std::string goods = action ? (*action)["rewards"].ToText() : "";
    if (reward && reward->type != PassRewardType::none)
        goods += Format("{0} {1}{2} {3}", NameOf(reward->type), reward->id, reward->code, reward->count);
    // An additional object counts as goods even when the type is none.
    if (pass_reward && (pass_reward->type != PassRewardType::none || pass_reward->AdditionalRewardObjectClassId > 0))
        goods += Format("{0} {1} {2}", NameOf(pass_reward->type), pass_reward->count,
                        pass_reward->AdditionalRewardObjectClassId);
    return goods;
}

// The order and choice of these parts decide the hash; changing either gives known messages new
// ids.
void InboxMessage::GenerateIds() const {
    std::string id = NameOf(type);
    const auto add = [&id](std::string_view value) { id += RemoveTimeParameter(value); };
    const auto addAll = [&add](const std::vector<std::string>& values) { std::ranges::for_each(values, add); };
    add(title);
    addAll(title_params);
    add(text);
    addAll(text_params);
    add(image_id);
    add(std::to_string(code));
    add(std::to_string(container_code));
    add(sender_name);
    add(std::to_string(squad_id));
    add(questId);
    _id = Strings::Hash(id);
    _idWithActionId = Strings::Hash(id + std::to_string(action_id));
    const std::string goods = Goods();
    // A message without goods still adds a word, so the hashed text differs from the one behind
    // _id.
    _idWithGoods = Strings::Hash(id + (goods.empty() ? "nothing" : goods));
}

// The flag is cleared first and set only once a time has been parsed, so a false result with the
// flag set means that the time is still ahead. For "@500#" the result is false at server time 499
// and true at 500.
bool InboxMessage::HasTimeParameterAndInThePast(bool& hasHideControllableTimeParameters) const {
    static const Regex time(R"([@](?<time>\d+)[#])");
    hasHideControllableTimeParameters = false;
    if (!hide_if_time_param_in_past) return false;
    const std::string info = StaticDependenciesHolder::InboxHelper->GetInfo(this);
    const RegexMatch match = time.First(info);
    const auto at = match ? Strings::ParseLong(*match.Group("time")) : std::nullopt;
    if (!at) return false;
    hasHideControllableTimeParameters = true;
    return StaticDependenciesHolder::SyncQueue->ServerTimeSec() >= *at;
}

} // namespace orvanta
