/*
 * Answers what the chat needs to know about one message: its names and text, the sender's place in
 * our squad, and how much can still be donated to a request. Donation figures come from the
 * sender's online record, which GetOnline looks up again on each call. Where a figure depends on
 * the kind of request, fragment is tested first, then special_event, and what remains is an
 * ordinary request split by is_squad_war. The last functions create messages and search or change
 * lists of them.
 */
#include "sync/records/ChatMessage.h"

#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/army/UnitDetails.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

std::string ChatMessage::getIdent() const {
    // Built once and kept, so name, timestamp and id must be filled before the first call; later
    // changes do not reach it. Name "bob", timestamp 100 and id 5 give "bob1005".
    if (_ident.empty()) _ident = sender_name + std::to_string(timestamp) + std::to_string(id);
    return _ident;
}

bool ChatMessage::IsItOurs() const {
    return Holder::UserInfo->CheckOurNameOrUid(sender_name);
}

std::string ChatMessage::GetLocalizedMessage() const {
    return PopupParameters::GetLocalizedTextWithParametersSupport(message, message_params);
}

std::string ChatMessage::GetCurrentLocale() {
    return Holder::LocaleManager->CurrentLocale();
}

// An unknown locale on either side means no translation. The comparison is exact, so "en" and
// "en-US" would count as different.
bool ChatMessage::MessageCanBeTranslated() const {
    const std::string ours = GetCurrentLocale();
    return !locale.empty() && !ours.empty() && locale != ours;
}

std::string ChatMessage::GetDisplayName() const {
    return UserParams::NameWithTag(sender_user_params, sender_name);
}

std::string ChatMessage::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string ChatMessage::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

void ChatMessage::SaveLastSquadChatMessageTimestamp() const {
    // Overwrites the stored value without comparing, so the caller decides which message is the
    // last.
    Holder::StoredPrefsManager->SetInt(GlobalConstants::CHAT_LAST_MSG_TIMESTAMP_KEY, timestamp);
}

bool ChatMessage::in_squad() const {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    // Without squad info the sender counts as a member, whereas MessageFromApprentice answers
    // false in that case.
    return !squad || squad->GetSquadMember(sender_name);
}

bool ChatMessage::MessageFromApprentice() const {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const Ref<SquadMember> member = squad ? squad->GetSquadMember(sender_name) : nullptr;
    return member && member->type == static_cast<int32_t>(SquadMemberRole::apprentice);
}

// Requests

Ref<OnlineAndVersion> ChatMessage::GetOnline() const {
    return OnlineStateManager::Instance().GetOnlineByNameOrUid(sender_name, sender_uid);
}

// Lets a caller tell a missing record from a real zero, since limit and limit_left return 0 for
// both.
bool ChatMessage::OnlineLoaded() const {
    return GetOnline() != nullptr;
}

int32_t ChatMessage::limit() const {
    const Ref<OnlineAndVersion> record = GetOnline();
    if (!record) return 0;
    if (fragment) return FragmentsDonateHelper::GetCardsTotalLimit(*record);
    return special_event ? SpecialEventsHelper::GetTotalLimit(*record) : record->GetTotalLimit(is_squad_war);
}

int32_t ChatMessage::limit_left() const {
    const Ref<OnlineAndVersion> record = GetOnline();
    if (!record) return 0;
    if (fragment) return FragmentsDonateHelper::GetLimitLeft(*record);
    return special_event ? SpecialEventsHelper::GetLimitLeft(*record) : record->GetLimitLeft(is_squad_war);
}

int32_t ChatMessage::limit_donated() const {
    const int32_t all = limit();
    // A limit of 50 with 20 left gives 30, and with 60 left gives 0 rather than -10. The inner max
    // keeps the upper bound from falling below 0, which std::clamp does not allow.
    return std::clamp(all - limit_left(), 0, std::max(0, all));
}

int32_t ChatMessage::max_user_limit() const {
    // An ordinary request needs no online record here, so its maximum is known even before the
    // record is loaded.
    if (!fragment && !special_event) return OnlineAndVersion::GetUserUnitsMax(is_squad_war);
    const Ref<OnlineAndVersion> record = GetOnline();
    if (!record) return 0;
    return fragment ? FragmentsDonateHelper::GetUserUnitsMax(*record) : SpecialEventsHelper::GetUserUnitsMax(*record);
}

int32_t ChatMessage::user_limit() const {
    const Ref<OnlineAndVersion> record = GetOnline();
    if (!record) return 0;
    // The record is the sender's, but the player looked up in it is ours: the result is what we
    // may still give.
    const std::string& player = Holder::UserInfo->userName();
    if (fragment) return FragmentsDonateHelper::GetUserUnitsToDonateLeft(player, *record);
    return special_event ? SpecialEventsHelper::GetUserUnitsToDonateLeft(player, *record)
                         : record->GetUserUnitsToDonateLeft(player, is_squad_war);
}

bool ChatMessage::DonatedAtLeastOne() const {
    const Ref<OnlineAndVersion> record = GetOnline();
    if (!record) return false;
    const std::string& player = Holder::UserInfo->userName();
    if (fragment) return FragmentsDonateHelper::GetUserUnitsToDonated(player, *record) > 0;
    return (special_event ? SpecialEventsHelper::GetUserUnitsToDonated(player, *record)
                          : record->GetUserUnitsToDonated(player, is_squad_war)) > 0;
}

// On false, an empty errorMessage means the general CanDonate() refused, and a filled one means
// the sender's level is too low. A missing level counts as 0, so only units requiring 0 or less
// pass then. With 5 required and level 4, the text is formatted with 5.
bool ChatMessage::CanDonate(const UnitDetails& unit, std::string& errorMessage) const {
    errorMessage.clear();
    if (!CanDonate()) return false;
    const int32_t required = unit.DonateCcLevelRequired();
    const int32_t level = sender_user_params ? sender_user_params->ccLevel.value_or(0) : 0;
    if (level >= required) return true;
    const std::string format = GlobalConstants::FormSquadControlConstants::DonateCcLevelRecipientRequiredFormat;
    errorMessage = FormatOrAsIs(format, required);
    return false;
}

// Returns 0 both for a request that is not for fragments and for a missing record.
int32_t ChatMessage::GetRequestedFragmentCode() const {
    const Ref<OnlineAndVersion> record = fragment ? GetOnline() : nullptr;
    return record ? FragmentsDonateHelper::GetRequestedFragmentCode(*record) : 0;
}

int32_t ChatMessage::GetSpecialEventCode() const {
    const Ref<OnlineAndVersion> record = GetOnline();
    return record ? record->GetSpecialEventCode() : 0;
}

bool ChatMessage::IsItSameRequest(std::string_view senderName, bool forSquadWar, int32_t squadWarId) const {
    // The given name may be a name or a uid. An empty one is refused, or it would match messages
    // whose uid is blank.
    const bool isHis = !senderName.empty() && (sender_name == senderName || sender_uid == senderName);
    // The war id matters only for war requests: with forSquadWar false, ids 3 and 0 still match.
    return type == ChatMessageMode::DonateMessage && isHis && is_squad_war == forSquadWar &&
           (!forSquadWar || squad_war_id == squadWarId);
}

// Lists

Ref<ChatMessage> ChatMessage::CreateChatMessageForUser(std::string_view userName, bool squadWar, int32_t squadWarId) {
    auto message = New<ChatMessage>();
    message->sender_name = userName;
    message->is_squad_war = squadWar;
    message->squad_war_id = squadWarId;
    message->message = GlobalConstants::DialogStrings::NeedsReinforcementUnits;
    // Marked with our own locale, so MessageCanBeTranslated is false while the player keeps that
    // locale.
    message->locale = GetCurrentLocale();
    return message;
}

// Removes the earlier spinner before appending, so repeated calls move it to the end instead of
// piling up more.
void ChatMessage::AddSpinnerMessage(Messages& messages) {
    const auto former = std::ranges::find(messages, ChatMessageMode::Spinner, &ChatMessage::type);
    if (former != messages.end()) messages.erase(former);
    auto spinner = New<ChatMessage>();
    spinner->type = ChatMessageMode::Spinner;
    messages.push_back(std::move(spinner));
}

Ref<ChatMessage> ChatMessage::GetPreviousDonateMessage(const ChatMessage* message, const Messages& messages) {
    if (!message) return nullptr;
    // The whole list is searched by name before the uid is tried, so a name match far down wins
    // over a uid match near the top.
    for (const std::string& sender : {message->sender_name, message->sender_uid}) {
        const auto found = std::ranges::find_if(messages, [&](const Ref<ChatMessage>& other) {
            // Only requests outside squad wars are considered, and both kind flags must agree. The
            // given message is not skipped, so it can be returned itself if it is in the list.
            return other->fragment == message->fragment && other->special_event == message->special_event &&
                   other->IsItSameRequest(sender, false, 0);
        });
        if (found != messages.end()) return *found;
    }
    return nullptr;
}

} // namespace orvanta
