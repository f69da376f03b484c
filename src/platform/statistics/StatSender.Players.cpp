// What players see, reach, share and spend.
#include "platform/statistics/StatSender.h"
#include "config/FirebaseWrapper.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

using enum StatFlag;

// The holder is read anew on each call and must be filled before a method that needs the model is
// called.
static LibModel& Model() {
    return *StaticDependenciesHolder::LibModel;
}

static std::string PlatformName() {
    return NameOf(PlatformHelper::currentPlatform());
}

// Goes straight to the attribution service. No Stat is made, so flags have no say here; the
// callers that also want a statistic send it themselves.
void StatSender::TellAttribution(std::string_view event, Texts texts) {
    const auto values = New<Dictionary>();
    for (const auto& [key, text] : texts) values->Set(key, text);
    _attribution.LogEvent(event, *values);
}

// The interface

void StatSender::SendFormOpened(const ClassInfo& formType) {
    // The name of the form's class information becomes part of the path, so a form that changes
    // its name starts a new series in both reports.
    const std::string name(formType.Name());
    SendOne({"gui", "dialogs", name, "open", 1});
    FirebaseWrapper::AnalyticsLogEvent("select_content", {{"content_type", name}});
}

// Only the opening is told to Firebase. The data here is an empty text, not an absent one as in
// SendFormOpened, and ToJson keeps that difference.
void StatSender::SendFormClosed(const ClassInfo& formType) {
    SendOne({"gui", "dialogs", std::string(formType.Name()), "close", 1, ""});
}

void StatSender::SendRateMe(std::string_view name, Stat::Text data) {
    // The number is the level of the command center when the dialog was answered or failed, not a
    // count; the events have to be counted by their rows.
    SendOne({"gui", "dialogs", "rate_me", std::string(name), Model().GetCommandCenterLevel(), std::move(data)});
}

void StatSender::SendRateMeDialogShowError(std::string_view error) {
    SendRateMe("error", std::string(error));
}

void StatSender::SendRateMeDialogShowSuccess() {
    SendRateMe("success");
}

void StatSender::SendRateMeDialogDontAskAgain() {
    SendRateMe("dont_ask_again");
}

void StatSender::SendRateMeDialogRemindMeLater() {
    SendRateMe("remind_me_later");
}

void StatSender::SendRateMeDialogOpenMarket() {
    SendRateMe("open_market");
}

void StatSender::SendPlaylistMasterVolume() {
    // Only heard or muted is reported, not the volume: 0.3 gives 1, and 0 gives 0.
    const int32_t isHeard = MasterAudioHelper::MusicVolume() > 0 ? 1 : 0;
    SendOne({"system", "app", "master_audio", "playlist_master_volume", isHeard});
}

void StatSender::SendGlobalSfxValue() {
    const int32_t isHeard = MasterAudioHelper::SoundsVolume() > 0 ? 1 : 0;
    SendOne({"system", "app", "master_audio", "global_sfx_value", isHeard});
}

void StatSender::SendZoomLevel(int32_t zoomLevel) {
    SendOne({"system", "app", "zoom", "current", zoomLevel});
}

// Progress

void StatSender::SendTutorialStep(int32_t stepId, std::string_view subType, std::string_view description, bool battle,
                                  bool started) {
    // The step stands in the path and the description in the data. Step 4 started gives "tutor",
    // "4", the subtype, "started".
    SendOne({"tutor", std::to_string(stepId), std::string(subType), started ? "started" : "finished", 1,
             std::string(description)});
    // Firebase hears of the start alone, hence the fixed "True" below; the end of a step is found
    // only in the statistics.
    if (!started) return;
    FirebaseWrapper::AnalyticsLogEvent("tutorial_step", {{"step", int64_t(stepId)}, {"started", "True"}});
}

void StatSender::StatTutorialBegin() {
    FirebaseWrapper::AnalyticsLogEvent("tutorial_begin");
}

// Tells the end of the tutorial to each receiver under the name it expects: a plain statistic for
// the batch and the attribution service, one for Facebook, then an event each for the attribution
// service and Firebase.
void StatSender::TutorialComplete() {
    SendOne({"tutor_completed", "", "", "", 0, {}, {Appsflyer, HalvexSync}});
    Stat completion("fb_mobile_tutorial_completion", "", "", "", 0, {}, {Facebook});
    // The constructor takes no parameters of this kind and leaves the reference empty, so the
    // dictionary has to be made before something is set in it.
    completion.Parameters = New<Dictionary>();
    completion.Parameters->Set("fb_success", "1");
    SendOne(completion);
    TellAttribution("af_tutorial_completion", {{"af_success", "true"}, {"af_tutorial_id", "1"}});
    FirebaseWrapper::AnalyticsLogEvent("tutorial_complete");
}

void StatSender::Townhall(int32_t level) {
    // The level is part of the path and the number stays 0: level 7 gives "townhall", "7". The
    // flags are written out because a list given here replaces the default, so HalvexSync must be
    // named to keep the batch.
    SendOne({"townhall", std::to_string(level), "", "", 0, {}, {Appsflyer, HalvexSync, Facebook}});
}

void StatSender::SendQuestFinished(int32_t questID) {
    // The quest is the last part of the path and the number is 1, so that adding up the numbers
    // counts how often each quest was finished.
    SendOne({"user", "quests", "finished", std::to_string(questID), 1});
    FirebaseWrapper::AnalyticsLogEvent("unlock_achievement", {{"achievement_id", int64_t(questID)}});
}

// Makes no Stat. Firebase gets the level as a number, the attribution service as text, since Texts
// holds nothing else.
void StatSender::StatLevelUp(int32_t level) {
    FirebaseWrapper::AnalyticsLogEvent("level_up", {{"level", int64_t(level)}});
    TellAttribution("af_level_achieved", {{"af_level", std::to_string(level)}});
}

void StatSender::StatFameChange(int32_t currentFame, int32_t currentLevel) {
    FirebaseWrapper::AnalyticsLogEvent("post_score",
                                       {{"score", int64_t(currentFame)}, {"level", int64_t(currentLevel)}});
}

// Here the level of the command center serves as a name and is sent as text, unlike the numeric
// level in StatLevelUp. StatCcLevelEnd must use the same text for the two to match.
void StatSender::StatCcLevelStart(int32_t ccLvl) {
    FirebaseWrapper::AnalyticsLogEvent("level_start", {{"level_name", std::to_string(ccLvl)}});
}

void StatSender::StatCcLevelEnd(int32_t ccLvl) {
    FirebaseWrapper::AnalyticsLogEvent("level_end", {{"level_name", std::to_string(ccLvl)}});
}

// Rewarded videos

void StatSender::SendUserAdsOut() {
    SendOne({"user", "dialogs", "ads", "optout", 1});
}

// The statistic carries the ad's number as its value, but the attribution service gets it within
// the event's name: ad 3 gives "af_ad_click_3", and "af_ad_view_3" once it is finished.
void StatSender::SendUserAdStart(int32_t adNumber) {
    SendOne({"user", "ads", "rv", "start", adNumber});
    TellAttribution("af_ad_click_" + std::to_string(adNumber), {{"af_adrev_ad_type", "rv"}});
}

void StatSender::SendUserAdFinished(int32_t adNumber) {
    SendOne({"user", "ads", "rv", "finish", adNumber});
    TellAttribution("af_ad_view_" + std::to_string(adNumber), {{"af_adrev_ad_type", "rv"}});
}

// Sharing

void StatSender::SendShare(std::string_view where, std::string_view kind, std::string_view what) {
    // The place, the kind and the thing shared make up the path. Without flags of its own the
    // statistic goes with the batch.
    SendOne({"social", std::string(where), std::string(kind), std::string(what), 1});
}

void StatSender::SendFbShareReplay() {
    SendShare("fb", "stream", "replays");
}

void StatSender::SendTwitterShareReplay() {
    SendShare("twitter", "stream", "replays");
}

void StatSender::SendFbShareInGame() {
    SendShare("fb", "stream", "ingame");
}

void StatSender::SendOvShareInGame() {
    SendShare("ov", "stream", "ingame");
}

void StatSender::FbInviteRequest() {
    SendShare("fb", "requests", "invite");
}

void StatSender::FbShareReplayRequest() {
    SendShare("fb", "requests", "share_replay");
}

void StatSender::FbUnknownRequest() {
    SendShare("fb", "requests", "unknown");
}

static void TellOfSharing(const char* contentType) {
    FirebaseWrapper::AnalyticsLogEvent("share", {{"content_type", contentType}});
}

// Reports to Firebase and the attribution service but makes no Stat; that is left to the methods
// for each network, such as SendFbShareReplay.
void StatSender::SharingReplay() {
    TellOfSharing("share_replay");
    TellAttribution("af_share", {{"af_description", "Replay"}, {"platform", PlatformName()}});
}

void StatSender::ShareGeneric() {
    TellOfSharing("generic");
    TellAttribution("af_share", {{"af_description", "Generic"}, {"platform", PlatformName()}});
}

// For the attribution service an invitation is an event of its own, "af_invite", and goes without
// the platform, while Firebase counts it among the shares.
void StatSender::SharingInviteInGame() {
    TellOfSharing("invite_in_game");
    TellAttribution("af_invite", {{"af_description", "Generic"}});
}

// Firebase alone hears of this one.
void StatSender::SharingInviteToSquad() {
    TellOfSharing("invite_to_squad");
}

// The economy

StatSender::SpendType StatSender::GetSpendTypeByRes(ResourceType res, bool shop) {
    // The flag chooses between the shop's type and the plain one for these three resources. Others
    // give Unknown with either flag, so a new resource that can be bought needs a case here.
    switch (res) {
    case ResourceType::uranium:
        return shop ? SpendType::BuyUraniumShop : SpendType::BuyUranium;
    case ResourceType::minerals:
        return shop ? SpendType::BuyMineralsShop : SpendType::BuyMinerals;
    case ResourceType::gold_ore:
        return shop ? SpendType::BuyGoldOreShop : SpendType::BuyGoldOre;
    default:
        return SpendType::Unknown;
    }
}

void StatSender::SendOfferEvent(int32_t serverTimeSec, std::string_view type, std::string_view state,
                                int32_t discount) {
    constexpr int32_t unit = 180; // seconds; the names speak of days, those who read them know better
    // Whole units since the moment the world's statistics hold under the key. The rest is dropped:
    // 1000 seconds give 5.
    const auto since = [&](std::string_view key) {
        return (serverTimeSec - Model().GetFromOurWorldNoDry(WorldSections::Map, "stats", key)) / unit;
    };
    const auto offer = [&](const char* name, int32_t value) {
        // HttpSync stands alone, so the offers do not go with the batch.
        return Stat("offers", std::string(type), std::string(state), name, value, {}, {HttpSync});
    };
    // The three share type and state and differ in name and number; they are handed over together,
    // in one call.
    SendMany({offer("days_in_game", since("first_run_at")), offer("days_since_payment", since("last_deduvae_at")),
              offer("discount_prc", discount)});
}

void StatSender::StatEarnVirtualCurrency(std::string_view resourceName, int32_t amount) {
    FirebaseWrapper::AnalyticsLogEvent(
        "earn_virtual_currency", {{"virtual_currency_name", std::string(resourceName)}, {"value", int64_t(amount)}});
}

void StatSender::StatSpendVirtualCurrency(std::string_view resourceName, int32_t amount, SpendType type, int32_t itemID,
                                          int32_t buyingAmount) {
    // "item_name" holds the item's number and "value" the amount bought, while the resource is
    // sent by name.
    FirebaseWrapper::AnalyticsLogEvent("spend_virtual_currency", {{"item_name", int64_t(itemID)},
                                                                  {"virtual_currency_name", std::string(resourceName)},
                                                                  {"value", int64_t(buyingAmount)},
                                                                  {"spend_type", NameOf(type)}});
}

void StatSender::StatJoinSquad(int32_t squadId) {
    FirebaseWrapper::AnalyticsLogEvent("join_group", {{"group_id", int64_t(squadId)}});
}

} // namespace orvanta
