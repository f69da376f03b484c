/*
 * Turns dictionaries into inbox messages, keeps them in _inboxActions, and runs their commands
 * when the player opens them or their time comes. AddInboxMessage fills a record, drops repeats
 * and stale ones, and registers a timer that leads to the same ExecuteInboxMessage a direct call
 * uses. The running itself is left to the ExecuteDelayedAction callback, which has to be set
 * first; ids that ran are remembered in ProcessedDelayedActions. A second queue, for builder
 * actions, shares only that callback and is emptied in one go.
 */
#include "model/world/LibModel.h"
#include "app/root/App.h"
#include "app/signals/SyncSignals.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/common/TimerManager.h"
#include "model/modifiers/ModifierValues.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/InboxMessage.h"

// The inbox. A message is a command that waits for the player, or for its time.
namespace orvanta {
namespace {

using Utils = DictionaryUtils;

// The zero member for what is no member, the given one for what is missing.
template <class E> E Member(const Dictionary& from, std::string_view key, E missing) {
    // TryParse writes its result into missing even when it fails, so its return value is not
    // needed here.
    if (const Value* found = from.Find(key)) EnumUtils::TryParse(*found, missing);
    return missing;
}

// Numbers and flags of messages may come as texts.
int32_t Number(const Dictionary& from, std::string_view key) {
    return rules::Int(from, key, 0);
}
// Absent means false, but a present text that is no truth value throws. The throw leaves
// AddInboxMessage before the insertion, so a malformed message is not listed.
bool Flag(const Dictionary& from, std::string_view key) {
    const Value* found = from.Find(key);
    if (found == nullptr) return false;
    const auto flag = Strings::ParseBool(found->ToText());
    if (!flag) throw ConversionError(std::string(key) + " must be true or false");
    return *flag;
}

// Where AsListOf yields no list of texts, the result is an empty vector and not an error.
std::vector<std::string> Texts(const Value& value) {
    std::vector<std::string> texts;
    if (const List* list = value.AsListOf(ValueKind::Text)) {
        for (const Value& text : *list) texts.push_back(*text.AsText());
    }
    return texts;
}

// The kind is looked up by name first and read as a number only when no name fits, so "minerals"
// and a numeric kind both work.
PassRewardType RewardKind(const Dictionary& from) {
    const Value* kind = from.Find("reward");
    if (kind == nullptr) return PassRewardType::none;
    if (const auto named = EnumNamed<PassRewardType>(kind->ToText())) return *named;
    return static_cast<PassRewardType>(rules::Int(*kind)); // an error when it names no kind
}

void ReadPassReward(const Dictionary& item, InboxMessage& message) {
    const PassRewardType type = RewardKind(item);
    const int32_t count = Number(item, "reward_val"), classId = Number(item, "additional_reward_class_id");
    // Either half is enough: a real kind with a positive count, or a positive class id alone. A
    // reward with count 0 and class id 12 is therefore kept, and readers of pass_reward cannot
    // count on a positive count.
    if ((count <= 0 || type == PassRewardType::none) && classId <= 0) return;
    message.pass_reward = New<PassRewardData>();
    message.pass_reward->type = type;
    message.pass_reward->count = count;
    message.pass_reward->AdditionalRewardObjectClassId = classId;
}

void ReadTexts(const Dictionary& params, InboxMessage& message) {
    message.button_text = rules::TextIn(params, "button_text", "");
    message.image_id = rules::TextIn(params, "image_id", "");
    message.text = Utils::GetStringOrEmpty(&params, "text");
    message.text_params = Texts(params["text_params"]);
    message.title = rules::TextIn(params, "title", "");
    message.title_params = Texts(params["title_params"]);
    message.sender_name = Utils::GetStringOrEmpty(&params, "sender_name");
    message.sender_user_params = params["sender_user_params"].AsObject<UserParams>();
    message.time_in_future_string = rules::TextIn(params, "time_in_future_string", "");
    message.time_in_past_string = rules::TextIn(params, "time_in_past_string", "");
    message.questId = rules::TextIn(params, "questId", "");
    message.sound_id = rules::TextIn(params, "sound_id", "");
}

void ReadDisplay(const Dictionary& item, const Dictionary& params, InboxMessage& message) {
    ReadTexts(params, message);
    message.button_color = Member(params, "button_color", ColorsValues::Green);
    message.image_preserve_aspect = Flag(params, "image_preserve_aspect");
    message.container_code = Number(params, "container_code");
    message.show_button = Flag(params, "show_button");
    message.empty_timer_strings = rules::Bool(params, "empty_timer_strings", false);
    message.alternative_timer_strings = rules::Bool(params, "alternative_timer_strings", false);
    message.google_quest = rules::Bool(params, "google_quest", false);
    message.squad_id = Utils::GetIntOrDefault(&params, "squad_id", -1);
    // Unlike the other flags read here, this one is on when absent, so a message has to opt out of
    // being hidden.
    message.hide_if_time_param_in_past = rules::Bool(params, "hide_if_time_param_in_past", true);
    message.time_without_sec = rules::Bool(params, "time_without_sec", false);
    // Taken from the item itself and not from its inbox_params, the same place ExecuteInboxMessage
    // reads it from.
    message.dont_remove = rules::Bool(item, "dont_remove", false);
    LibModel::TryGetRewardItem(params, message);
    if (params["squad_badge"].AsDictionary() != nullptr) FromValue(params["squad_badge"], message.squad_badge);
    // Parsed from text as 64 bits, so 5 and "9000000000" are both accepted; what does not parse
    // becomes 0 and sorts as oldest among positive times.
    message.applied_at = Strings::ParseLong(item["apply_at"].ToText()).value_or(0);
    message.type = Member(params, "type", InboxMessage::Type::DefaultMessage);
}

// Highest priority first when the constant asks for it, then the newest, then the largest id
bool ComesBefore(const Ref<InboxMessage>& l, const Ref<InboxMessage>& r) {
    if (ConfigConstants::sort_inbox_messages_by_priority == 1 && l->priority != r->priority) {
        return l->priority > r->priority;
    }
    if (l->applied_at != r->applied_at) return l->applied_at > r->applied_at;
    // The id settles equal times, so the order of two messages with different ids does not depend
    // on which was added first.
    return l->action_id > r->action_id;
}

} // namespace

// Only the address of the app is bound, so it must outlive the last message or builder action that
// is run.
void LibModel::BindApp(App& app) {
    ExecuteDelayedAction = {&app, &App::ExecuteDelayedAction};
}

// The item must not be null, and the message keeps it as its action, to be read again when it
// runs. With insert the message goes to the front, otherwise to the back. The early returns leave
// the list, the timers and the listeners untouched.
void LibModel::AddInboxMessage(Ref<Dictionary> item, bool insert, bool raiseEvent) {
    const auto message = New<InboxMessage>();
    message->code = Utils::GetIntOrDefault(item.get(), "code", 0);
    message->subscription = rules::Bool(*item, "subscription", false);
    // Takes a pointer to a member, so one search serves both action ids and quest ids. It looks
    // only at messages still in the list, not at those that have already run.
    const auto isKnown = [this](auto member, const auto& value) {
        return std::ranges::any_of(_inboxActions, [&](const auto& other) { return (*other).*member == value; });
    };
    // Without an action_id there is no check for repetition, so several such messages can stand
    // side by side, and no pass reward is read.
    if (const Value* id = item->Find("action_id")) {
        message->action_id = id->ToInt();
        if (isKnown(&InboxMessage::action_id, message->action_id)) return;
        ReadPassReward(*item, *message);
    }
    message->action = item;
    if (const Dictionary* params = (*item)["inbox_params"].AsDictionary()) ReadDisplay(*item, *params, *message);
    message->priority = Member(*item, "priority", InboxMessage::Priority::Normal);
    // Has to follow ReadDisplay, because it overrides the apply_at stored there. The timestamp is
    // in seconds and applied_at in milliseconds: one minute past the epoch gives 60, then 60000.
    // The int64_t factor keeps the product from overflowing 32 bits.
    if (const auto appliedAt = DateTimeUtils::Parse((*item)["__delayed_apply_at"].ToText())) {
        message->applied_at = int64_t(1000) * DateTimeUtils::ConvertToTimestamp(*appliedAt);
    }
    // The quest id is known only after ReadDisplay, so this check cannot move up to the one for
    // action ids. Messages without a quest do not count as repeats of each other.
    if (!message->questId.empty() && isKnown(&InboxMessage::questId, message->questId)) return;
    bool hasTime = false;
    if (message->HasTimeParameterAndInThePast(hasTime)) return;

    _inboxActions.insert(insert ? _inboxActions.begin() : _inboxActions.end(), message);
    // A missing or unreadable execute_at becomes 0, which means no timer: the message just waits
    // for the player.
    const int32_t executeAt = Strings::ParseInt((*item)["execute_at"].ToText()).value_or(0);
    if (executeAt > 0) {
        // The callback holds a reference to the message and a bare pointer to the model, so
        // ClearInboxMessages must drop the timers before the model goes away. It passes true,
        // which makes even a dont_remove message leave the list once it succeeds.
        TimerManager::Instance().Register(
            message->action_id, executeAt, [this, message] { ExecuteInboxMessage(message, true); },
            TimerManager::TimerDataType::inboxMsg);
    }
    if (raiseEvent) InboxMessageAdded();
}

// Leaves the message's reward as it was unless there is a known kind and a count of at least 1.
void LibModel::TryGetRewardItem(const Dictionary& inbox_params, InboxMessage& inboxAction) {
    const Dictionary* reward = inbox_params["reward"].AsDictionary();
    if (reward == nullptr) return;
    const PassRewardType type = Member(*reward, "type", PassRewardType::none);
    const int32_t count = Utils::GetIntOrDefault(reward, "count", 0);
    if (type == PassRewardType::none || count < 1) return;

    const std::string idText = rules::TextIn(*reward, "id", "");
    const auto item = New<PassRewardDataItem>();
    item->type = type;
    item->count = count;
    // A numeric text is the id itself, as "12" gives 12. Only boxes may be named by a code, which
    // is then translated and kept beside the id; other kinds with such a text keep the item's
    // default id.
    if (const auto id = Strings::ParseInt(idText)) {
        item->id = *id;
    } else if (type == PassRewardType::box) {
        item->id = Holder::UniversalBoxHelper->GetUniversalBoxId(idText);
        item->code = idText;
    }
    inboxAction.reward = item;
}

// Adding does not keep the list in order, so this has to run before the order matters. Messages
// that tie on every key keep their relative places.
void LibModel::SortInboxActions() {
    std::ranges::stable_sort(_inboxActions, ComesBefore);
}

// Takes the message away without running it. Its id is not remembered as processed, so a later
// message with that id can be added and run.
void LibModel::RemoveInboxMessage(const Ref<InboxMessage>& message) {
    std::erase(_inboxActions, message);
}

// A message without an id is no other message's repetition: it always runs, and its id is never remembered.
std::string LibModel::ExecuteInboxMessage(Ref<InboxMessage> msg, bool executeAtCmd) {
    if (!msg) return {};
    const int32_t id = Strings::ParseInt((*msg->action)["action_id"].ToText()).value_or(0);
    // A dont_remove message can be run again and again by the player, but a run by its timer
    // treats it like an ordinary one.
    const bool persistent = rules::Bool(*msg->action, "dont_remove", false) && !executeAtCmd;
    const auto processed = std::ranges::find(ProcessedDelayedActions, id);
    std::string result;
    if (persistent || id == 0 || processed == ProcessedDelayedActions.end()) {
        // Reached with a remembered id only for a persistent message or id 0, which should not be
        // in that list. The erase comes before the call and the iterator is not used afterwards,
        // as the action may change the list itself.
        if (processed != ProcessedDelayedActions.end()) ProcessedDelayedActions.erase(processed);
        result = ExecuteDelayedAction(msg->action, executeAtCmd);
    }
    // A non-empty result is a refusal: the message stays and its id is not remembered, so it can
    // be tried again later.
    if (persistent || !result.empty()) return result;
    // Searched afresh, since the earlier iterator may no longer be valid after the action ran.
    if (id != 0 && std::ranges::find(ProcessedDelayedActions, id) == ProcessedDelayedActions.end()) {
        ProcessedDelayedActions.push_back(id);
    }
    // Also reached when the id had run before: the message is then dropped without a second run
    // and the result is empty.
    std::erase(_inboxActions, msg);
    return result;
}

// Timers go first, as their callbacks hold the messages. ProcessedDelayedActions is kept, so an
// ordinary message that comes back with an id that already ran is dropped on opening instead of
// repeated.
void LibModel::ClearInboxMessages() {
    TimerManager::Instance().ClearOfType(TimerManager::TimerDataType::inboxMsg);
    _inboxActions.clear();
}

// Text that does not parse as a number counts as 0.
int64_t LibModel::GetLastInboxTimeStamp() {
    return Strings::ParseLong(Holder::StoredPrefsManager->GetString(GlobalConstants::INBOX_LAST_MSG_TIMESTAMP_KEY))
        .value_or(0);
}

// Id 0 and ids already waiting are ignored. Repeats are found by the action_id inside the queued
// data, so that must agree with actionID.
void LibModel::AddBuilderDelayedActions(int32_t actionID, Ref<Dictionary> actionData) {
    const bool known = std::ranges::any_of(_builderDelayedActions, [&](const Ref<Dictionary>& queued) {
        return Utils::GetIntOrDefault(queued.get(), "action_id", 0) == actionID;
    });
    if (actionID != 0 && !known) _builderDelayedActions.push_back(std::move(actionData));
}

void LibModel::ExecuteBuilderDelayedActions() {
    // The queue is emptied before the first action runs, so an action that queues another does not
    // change the vector being walked; the new one waits for the next call.
    const auto actions = std::exchange(_builderDelayedActions, {});
    for (const auto& action : actions) ExecuteDelayedAction(action, false);
    // With nothing run there is nothing to send, so neither the signal nor the immediate sync
    // takes place.
    if (actions.empty()) return;
    Holder::Signals->Fire(ProcessRequestsSignal(true));
    Holder::SyncQueue->SendAllRequestsImmediately();
}

} // namespace orvanta
