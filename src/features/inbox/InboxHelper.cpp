/*
 * Turns inbox messages into what the player sees and remembers which of them were shown. The
 * texts, icons and badges are worked out from the message on each call, with a reward going before
 * the plain text or image. The shown ids live in one set that InitializeInboxNotifications loads
 * from the preferences and Save writes back whole, so the set has to be loaded before it is
 * changed. Messages themselves stay in LibModel and are matched by several kinds of id.
 */
#include "features/inbox/InboxHelper.h"

#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Json.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Social.h"
#include "sync/commands/BasicAction.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/AsTyped.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

// Holds the shown ids as a JSON list of numbers; under another key the ids saved so far would not
// be found.
constexpr std::string_view InboxMessagesIdsKey = "inbox_ids";

InboxHelper::InboxHelper(Lazy<LibModel>& libModel, Lazy<PlayerPrefsManager>& prefs, Lazy<ConfigQueryHelpers>& config)
    : _libModel(libModel)
    , _prefs(prefs)
    , _config(config) {}

InboxHelper::~InboxHelper() = default;

// ---- Texts

std::vector<std::string> InboxHelper::GetTextParams(std::vector<std::string> params) {
    const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
    // Plain digits stay as they are, so "12" remains a number for the plural form. Anything else,
    // "-5" and "1.5" included, is looked up as a text key and kept if there is none.
    for (std::string& param : params)
        if (param.empty() || !std::ranges::all_of(param, isDigit)) param = L10N::GetLocalizedOrInputValue(param);
    return params;
}

static std::string Filled(const std::string& text, const std::vector<std::string>& params) {
    if (text.empty()) return "";
    const std::string localized = L10N::GetLocalizedOrInputValue(text);
    // The plural form is chosen only when there are parameters; a text without them is just
    // localized.
    return params.empty() ? localized : L10N::GetPluralized(localized, InboxHelper::GetTextParams(params));
}

std::string InboxHelper::GetTitle(const InboxMessage* message) {
    return message ? Filled(message->title, message->title_params) : "";
}

static std::string StandardInfo(const InboxMessage& message) {
    // The parameters are filled in before the filter runs, so for a squad message they are
    // filtered along with the text.
    const std::string text = Filled(message.text, message.text_params);
    return message.type == InboxMessageType::MessageFromSquad
               ? AsTyped(InputProxy::FilterFromStringUtf32CharsAndControlChars(text))
               : text;
}

static std::string RewardInfo(const InboxMessage& message) {
    // The caller must have checked that there is a reward; GetInfo does so.
    const PassRewardDataItem& reward = *message.reward;
    std::string name = reward.GetName();
    const std::string rarity = L10N::GetLocalizedL10NInfo("pc_rarity");
    // The rarity word goes in front only if it has a translation, otherwise the bare name stays
    // without stray quotes.
    if (reward.type == PassRewardType::rarity && !rarity.empty()) name = Format("{0} \"{1}\"", rarity, name);
    return Format("{0}: #B{1}## <size=80%>X</size>{2}", StandardInfo(message), name, reward.GetCount());
}

// "" when there is none
static std::string EventRewardInfo(const PassRewardData& reward) {
    const auto text = [](std::string_view key) { return L10N::GetLocalizedL10NInfo(key); };
    // A reward of type none can still unlock an object. Only when there is no class id either does
    // "" send GetInfo back to the standard text.
    if (reward.type == PassRewardType::none) {
        if (reward.AdditionalRewardObjectClassId <= 0) return "";
        const std::string item = text(Format("shop_item_{0}", reward.AdditionalRewardObjectClassId));
        return FormatOrAsIs(text("inbox_unlock_statue_text"), item);
    }
    auto [count, name] = reward.GetCountAndName();
    // Only the name is taken from the second source; the count stays as it was, even if empty.
    if (name.empty()) name = OrvantaPassHelper::GetCountAndNameByPassRewardType(reward.type, reward.count).Name;
    // A chest without a count is told as one pack, while other rewards without a count show the
    // name alone.
    if (count.empty() && reward.type == PassRewardType::cards_chest)
        return FormatOrAsIs(text("cf_pack_inbox_message"), 1, name);
    const std::string got = Format("{0}: #B{1}##", text("inbox_you_got_label_text"), name);
    return count.empty() ? got : Format("{0} <size=85%><color=#00B6F3>X</color></size>{1}", got, count);
}

std::string InboxHelper::GetInfo(const InboxMessage* message) {
    if (!message) return "";
    // An ordinary reward wins over a pass reward, and a pass reward over the plain text.
    // GetIconSetupType tests for the same rewards, so text and icon should change together.
    if (message->reward && message->reward->type != PassRewardType::none) return RewardInfo(*message);
    const std::string reward = message->pass_reward ? EventRewardInfo(*message->pass_reward) : "";
    return reward.empty() ? StandardInfo(*message) : reward;
}

std::vector<std::string> InboxHelper::GetInfoTimeInPastFutureText(const InboxMessage* message) {
    // The text for the future comes first and the one for the past second. Alternative strings win
    // even if empty_timer_strings is set too; an empty list means no timer text.
    if (message && message->alternative_timer_strings)
        return {L10N::GetLocalizedL10NInfo(message->time_in_future_string),
                L10N::GetLocalizedL10NInfo(message->time_in_past_string)};
    if (message && message->empty_timer_strings) return {};
    return {L10N::GetLocalizedL10NInfo("ds_time_in_future_format"),
            L10N::GetLocalizedL10NInfo("ds_time_in_past_format")};
}

TimeFormatType InboxHelper::GetInfoTimeFormat(const InboxMessage* message) {
    return message && message->time_without_sec ? TimeFormatType::DHMSFirstTwoValuesNoZeros
                                                : TimeFormatType::DHMSFirstTwoValuesNoZerosIncludeSeconds;
}

// ---- Pictures

Ref<Badge> InboxHelper::GetBadge(const InboxMessage* message) {
    using enum InboxMessageType;
    // This goes by the order of the enum: a new type placed behind MessageFromSquad gets no badge.
    if (!message || message->type > MessageFromSquad) return nullptr;
    // A default message keeps the badge it brought. For the other types the present badge of our
    // squad goes first, as the one in the message may be older.
    if (message->type == DefaultMessage && message->squad_badge) return message->squad_badge;
    constexpr int32_t noSquad = -1;
    const Ref<SquadInfo> squad = _libModel.Get().OurSquadInfo();
    if (squad && message->squad_id != noSquad && message->squad_id == squad->id) return squad->badge;
    // If the squad is not ours, the badge sent along is used, and the default one if there is
    // none.
    return message->squad_badge ? message->squad_badge : Badge::GetDefaultBage();
}

bool InboxHelper::ShouldDownloadTexture2D(const InboxMessage* message) {
    if (!message) return false;
    const std::string& image = message->image_id;
    // An empty image_id answers true here and in ShouldLoadFromResources as well, so a caller who
    // asks both has to decide which answer goes first.
    return image.empty() || image.find("http://") != std::string::npos || image.find("https://") != std::string::npos;
}

bool InboxHelper::ShouldLoadFromResources(const InboxMessage* message) {
    return !message || message->image_id.empty() || message->image_id.starts_with("r:");
}

InboxHelper::InboxIconType InboxHelper::GetIconSetupType(const InboxMessage* message) {
    using enum InboxIconType;
    if (!message) return None;
    const PassRewardData* reward = message->pass_reward.get();
    // Rewards are tested before the message type, so an invitation or letter that brings something
    // shows the reward's icon.
    if ((message->reward && message->reward->type != PassRewardType::none) ||
        (reward && (reward->type != PassRewardType::none || reward->AdditionalRewardObjectClassId > 0)))
        return ImageFromAtlas;
    // Without a sender there is no person to show, so the badge of the squad stands in for the
    // photo.
    if (message->type == InboxMessageType::InviteToSquadMessage)
        return message->sender_name.empty() ? SquadBadge : FriendsPhoto;
    const bool isLetter =
        message->type == InboxMessageType::DefaultMessage || message->type == InboxMessageType::MessageFromSquad;
    if (isLetter && message->squad_badge) return SquadBadge;
    if (ShouldLoadTexture2DImage(message)) return Texture2dImage;
    // The last resort asks the atlases themselves: an image_id they do not know is treated as a
    // texture.
    return FormUtility::HasSpriteInAtlases(message->image_id) ? ImageFromAtlas : Texture2dImage;
}

InboxHelper::AtlasImage InboxHelper::GetImageFromAtlas(const InboxMessage* message) {
    AtlasImage image;
    if (!message) return image;
    if (message->reward) {
        const RewardIcon icon = message->reward->GetIconId();
        const PassRewardType type = message->reward->type;
        // The range follows the order of PassRewardType, so a type inserted between entity_fr and
        // impulse_cr is counted in without any change here.
        image = {icon.IconId, icon.RarityActionIcon,
                 type == PassRewardType::statue_booster ||
                     (type >= PassRewardType::entity_fr && type <= PassRewardType::impulse_cr)};
    }
    // The pass reward is asked only if the ordinary reward gave no icon, and the message's own
    // image only if both gave none.
    if (image.IconId.empty() && message->pass_reward && message->pass_reward->type != PassRewardType::none) {
        const RewardIcon icon = message->pass_reward->GetIconId();
        image.IconId = icon.IconId;
        image.RarityActionIconId = icon.RarityActionIcon;
    }
    if (image.IconId.empty()) image.IconId = message->image_id;
    return image;
}

// ---- Messages

std::vector<Ref<InboxMessage>> InboxHelper::GetInboxMessages() {
    // This is a copy, so erasing from it below leaves the list of the model untouched.
    std::vector<Ref<InboxMessage>> messages = StaticDependenciesHolder::LibModel->InboxActions();
    const Ref<User> user = StaticDependenciesHolder::Social->GetUser();
    // Quests marked google_quest are dropped when there is no user, or one without a game service
    // account.
    if (!user || !user->HasGameCenterOrGooglePlayGameServices())
        std::erase_if(messages, [](const Ref<InboxMessage>& message) { return message->google_quest; });
    return messages;
}

void InboxHelper::InitializeInboxNotifications(bool force) {
    // The flag is set before reading, so a broken value is not read again at each call. With force
    // the set is thrown away and loaded anew.
    if (std::exchange(_inboxNotificationsInitialized, true) && !force) return;
    _shownMessageIds.clear();
    const std::string saved = _prefs.Get().GetString(InboxMessagesIdsKey);
    if (saved.empty()) return;
    try {
        const Value read = Json::Read(saved);
        // Saved text that is valid JSON but no list leaves the set empty.
        if (const List* ids = read.AsList())
            for (const Value& id : *ids) _shownMessageIds.insert(id.ToInt());
    } catch (const Error&) { // as if nothing had been saved
        // A failure in the middle of the list may have left some ids behind, and a half-read set
        // must not be kept.
        _shownMessageIds.clear();
    }
}

void InboxHelper::Save() {
    const auto ids = New<List>();
    for (const int32_t id : _shownMessageIds) ids->Add(id);
    _prefs.Get().SetString(InboxMessagesIdsKey, Json::Write(ids));
}

bool InboxHelper::GiftWaits(const InboxMessage& message) {
    // These cheap checks come first, so that a command is built only for a message with a button
    // that goes away once used.
    if (!message.action || !message.show_button || message.dont_remove) return false;
    const auto command = StaticDependenciesHolder::App->CreateFromParams(message.action, /*executeAtCmd=*/false);
    if (!command) return false;
    // The dry run shows whether the action would change something. No changes means that nothing
    // is waiting.
    command->DryRun();
    return !command->DryChanges.empty();
}

bool InboxHelper::MessageIsShown(const InboxMessage& message) {
    // Messages that are removed after use always answer false, even if their id is in the set.
    if (!message.dont_remove) return false;
    InitializeInboxNotifications();
    return InboxMessageAlreadyShown(message);
}

std::vector<InboxItemNotificationData> InboxHelper::GetNotShownInboxItemsNotifications() {
    InitializeInboxNotifications();
    const int64_t seen = _libModel.Get().GetLastInboxTimeStamp();
    std::vector<InboxItemNotificationData> news;
    // Both tests must hold. A message applied at 100 is no news if the last inbox time is 100,
    // even when its id was never saved.
    for (const Ref<InboxMessage>& message : _libModel.Get().InboxActions())
        if (!InboxMessageAlreadyShown(*message) && message->applied_at > seen) news.push_back({message});
    return news;
}

void InboxHelper::SetAllInboxNotificationsAsShown() {
    // Otherwise what was saved before would be lost.
    InitializeInboxNotifications();
    RemoveOutDatedInboxNotifications();
    for (const Ref<InboxMessage>& message : _libModel.Get().InboxActions())
        _shownMessageIds.insert(message->GetIdWithGoods());
    // One write after the loop covers all messages, whereas AddToShownInboxMessagesIds writes once
    // for each new id.
    Save();
}

void InboxHelper::AddToShownInboxMessageId(const InboxMessage& message) {
    InitializeInboxNotifications();
    // The preferences are written only if the id was not there before, so repeated calls cost no
    // write.
    if (_shownMessageIds.insert(message.GetIdWithGoods()).second) Save();
}

void InboxHelper::ForgetTakenMessage(const InboxMessage& message) {
    InitializeInboxNotifications();
    // As long as the message is still in the inbox its id has to stay, or it could count as new
    // again.
    if (MessageExistsInInbox(message)) return;
    // The sum makes both erasures run; with a logical or, the second id would stay whenever the
    // first was found.
    if (_shownMessageIds.erase(message.GetIdWithGoods()) + _shownMessageIds.erase(message.GetId()) > 0) Save();
}

void InboxHelper::AddToShownInboxMessagesIds(const std::vector<Ref<InboxMessage>>& messages) {
    for (const Ref<InboxMessage>& message : messages) AddToShownInboxMessageId(*message);
}

// Former versions have kept the id of the words alone, also for what brings something.
bool InboxHelper::InboxMessageAlreadyShown(const InboxMessage& message) const {
    return _shownMessageIds.contains(message.GetIdWithGoods()) || _shownMessageIds.contains(message.GetId());
}

bool InboxHelper::MessageExistsInInbox(const InboxMessage& message) const {
    return FindInInbox(message) != nullptr;
}

Ref<InboxMessage> InboxHelper::FindInInbox(const InboxMessage& message) const {
    const std::vector<Ref<InboxMessage>>& all = _libModel.Get().InboxActions();
    // The whole list is searched by the first id before the second is tried, so a match by action
    // further down wins over an earlier one that shares only the goods.
    for (const auto idOf : {&InboxMessage::GetIdWithActionId, &InboxMessage::GetIdWithGoods}) {
        const auto found = std::ranges::find(all, (message.*idOf)(),
                                             [idOf](const Ref<InboxMessage>& other) { return ((*other).*idOf)(); });
        if (found != all.end()) return *found;
    }
    return nullptr;
}

void InboxHelper::RemoveOutDatedInboxNotifications() {
    const std::vector<Ref<InboxMessage>>& messages = _libModel.Get().InboxActions();
    // With an empty inbox nothing is forgotten; otherwise this one moment would wipe every saved
    // id.
    if (messages.empty()) return;
    std::set<int32_t> present;
    for (const Ref<InboxMessage>& message : messages) present.insert(message->GetIdWithGoods());
    // Only ids with goods count as present, so differing ids in the old short form go too.
    // SetAllInboxNotificationsAsShown then adds the long form for what is in the inbox.
    std::erase_if(_shownMessageIds, [&](int32_t id) { return !present.contains(id); });
}

ShopCategory InboxHelper::GetItemShopSectionByClassId(int32_t objectClassId) {
    const auto itemOf = [&](int32_t code) -> const Dictionary* {
        const Dictionary* item = _config.Get().GetConfigItemByCode(code);
        const Value* classId = item ? item->Find("class_id") : nullptr;
        // The class is checked again because the code may lead to an item of another class; a
        // missing class_id counts as 0.
        return (classId ? classId->ToInt() : 0) == objectClassId ? item : nullptr;
    };
    // The item at the player's present upgrade is tried first, and then the class id is taken as
    // an item code itself.
    const Dictionary* item = itemOf(_libModel.Get().GetCodeFromUpgradesSectionByClass(objectClassId, true));
    if (!item) item = itemOf(objectClassId);
    const Value* category = item ? item->Find("ShopCategory") : nullptr;
    // No item, no category and an unknown category name all give None, so callers need only one
    // check.
    return category ? EnumNamed<ShopCategory>(category->ToText()).value_or(ShopCategory::None) : ShopCategory::None;
}

static const RegisteredService<InboxHelper> service;

} // namespace orvanta
