/*
 * Answers what the rest of the game asks about the season pass and reacts when one of its premium
 * lines is activated. Purchases, stars and tokens are read from the world model, reward tables
 * from the configuration, and the levels from the scripts, whose answer is completed here with the
 * season's end and the logos. Changes go out as commands. Little state is kept between calls: the
 * donation cooldowns, the delayed action of an accepted token and the shared button model, all
 * static. An instance is needed only to listen for applied changes.
 */
#include "features/pass/OrvantaPassHelper.h"

#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/PassSignals.h"
#include "assets/remote/TextureDownloadManager.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/TillTimer.h"
#include "core/values/DateTimeUtils.h"
#include "debug/console/DebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "features/inventory/InventoryHelper.h"
#include "features/pass/BattlePassLogoHelper.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/PassActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/dialogs/GuiVfxEffectNotification.h"
#include "tools/notifications/FormNotifications.h"
#include "ui/pass/OrvantaPassButtonViewModel.h"
#include "ui/pass/OrvantaPassPromoData.h"
#include "ui/shop/ShopItemDetails.h"
#include "views/map/MapView.h"
#include "visuals/pass/OrvantaPassBubble.h"

namespace orvanta {

using Helper = OrvantaPassHelper;
using Read = DictionaryUtils;

const std::array<OrvantaPassHelper::Hint, 5> OrvantaPassHelper::HintsData{
    {{"ui_icon_star", "pc_pass_season_label_1_new", 50},
     {"ui_icon_dark_matter", "pc_pass_season_label_2_new", 50},
     {"harvester_12", "pc_pass_season_label_3_new", 43},
     {"ui_icon_star_pass_gold", "pc_pass_golden_description", 61},
     {"diamond_pass_small", "pc_pass_diamond_description", 75}}};

static int32_t Now() {
    return Holder::SyncQueue->ServerTimeSec();
}

static int32_t OurSeason(std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry("pass", "season", key);
}

// The other methods are static, so creating this object matters only for the subscription; without
// it, no activation notices appear.
OrvantaPassHelper::OrvantaPassHelper(SignalBus& signalBus) {
    signalBus.Subscribe<ApplyChangesSignal>(this, &Helper::OnApplyChangesSignal);
}

// ---- The season

bool OrvantaPassHelper::PassV2() {
    return ConfigConstants::battle_pass_v2 == 1;
}

int32_t OrvantaPassHelper::GetSeasonId() {
    return OurSeason("id");
}

int32_t OrvantaPassHelper::GetSeasonStars() {
    return OurSeason("stars");
}

bool OrvantaPassHelper::GoldenPassBought() {
    return Holder::LibModel->Get("pass", "season", "golden") > 0;
}

bool OrvantaPassHelper::DiamondPassBought() {
    return Holder::LibModel->Get("pass", "season", "diamond") > 0;
}

// Two tables serve all levels: 7 and above use the CC7 one, everything lower the CC3 one, even
// levels below 3.
std::string_view OrvantaPassHelper::GetRewardsConfigName(int32_t ccLevel, bool golden) {
    if (ccLevel > 6) return golden ? "GoldenPassCC7" : "PassCC7";
    return golden ? "GoldenPassCC3" : "PassCC3";
}

Dictionary* OrvantaPassHelper::GetPassConfig(bool golden) {
    const int32_t ccLevel = Holder::LibProcessor->cc_level(/*ourWorld=*/true);
    return Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {GetRewardsConfigName(ccLevel, golden)});
}

// Goes one step deeper than the overload above: the table is divided into sections whose keys are
// season numbers written as text, such as "4".
Dictionary* OrvantaPassHelper::GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId) {
    const std::string season = std::to_string(seasonId);
    return Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {GetRewardsConfigName(ccLevel, golden), season});
}

int32_t OrvantaPassHelper::GetSeasonsCount() {
    // Counts the entries of the free line's table for our own level, which works only while the
    // table holds nothing but seasons. A missing table counts as 0.
    const Dictionary* seasons = GetPassConfig(/*golden=*/false);
    return seasons ? int32_t(seasons->Count()) : 0;
}

// Seasons go round: with 12 in the table, 5 is followed by 6 and 12 by 1. The result is 0 when no
// season runs or the table is missing, and callers must treat that as no season.
int32_t OrvantaPassHelper::GetNextSeasonId() {
    const int32_t current = GetSeasonId(), count = GetSeasonsCount();
    if (current == 0 || count == 0) return 0;
    return current == count ? 1 : current + 1;
}

// A season ends with the month.
int32_t OrvantaPassHelper::GetSeasonTill() {
    constexpr int32_t day = 86400;
    int32_t now = Now();
    const auto date = DateTimeUtils::DateFromTimestamp::calcDate(now);
    if (DebugTool::UsePassDebugValues) {
        // Parts that are not set fall back to today's, with the same thresholds as in
        // AddDebugValues.
        const int32_t year = DebugTool::PassYear > 2020 ? DebugTool::PassYear : int32_t(date.year);
        const int32_t month = std::clamp(DebugTool::PassMonth > 0 ? DebugTool::PassMonth : int32_t(date.month), 1, 12);
        const int32_t wanted = DebugTool::PassDay > 0 ? DebugTool::PassDay : int32_t(date.days);
        const int32_t start = DateTimeUtils::ConvertToTimestamp(DateTime(
            year, month, 1, int32_t(date.hours), int32_t(date.minutes), int32_t(date.seconds), DateTime::Kind::Utc));
        // The day is cut to the month's length, so 31 in a February of 28 days gives the 28th: 27
        // days are added to the first. The time of day stays that of the server.
        const auto days = int32_t(DateTimeUtils::DateFromTimestamp::calcDate(start).days_in_month);
        now = start + (std::min(wanted, days) - 1) * day;
    }
    // Cuts the time back to midnight, then adds the days left, today included. On the 10th of a
    // month with 30 days that is 21 days, which leads to midnight at the start of the next month's
    // first day (UTC).
    return now - now % day + int32_t(date.days_in_month - date.days + 1) * day;
}

// Code 3 looks up the key "pass_season_name_3".
std::string OrvantaPassHelper::GetSeasonName(int32_t code) {
    return L10N::GetLocalizedOrInputValue(std::string(PassSeasonNamePrefix) + std::to_string(code));
}

std::string OrvantaPassHelper::GetPremiumRewardHint(int32_t index) {
    return L10N::GetLocalizedOrInputValue(Format(PremiumRewardHintFormat, index));
}

std::string OrvantaPassHelper::GetSeasonStartedHint(int32_t index) {
    return L10N::GetLocalizedOrInputValue(Format(SeasonStartedHintFormat, index));
}

// Runs the script anew on each call, so the season it returns can be changed freely here. The time
// of the end is set even for a season without levels; the current mark and the logos need at least
// one.
Ref<OrvantaPassData> OrvantaPassHelper::GetOrvantaPassData() {
    const Ref<OrvantaPassData> season = Holder::OrvantaPassLuaHelper->GetOrvantaPassLuaData();
    season->SeasonTill = GetSeasonTill();
    if (season->ItemsData.empty()) return season;
    if (const auto current = season->CurrentItem()) current->FirstNotMaxedProgressOrMaxAvailable = true;
    // A script that names no address leaves that to the settings.
    const auto logo = [](const Label& address, int32_t id, bool isCurrent) {
        const std::string url = address.Text();
        return url.empty() ? OrvantaPassLogoData(id, isCurrent) : OrvantaPassLogoData(url, id, isCurrent);
    };
    // This season's logo hangs on the first level and the next season's on the last. With a single
    // level both land on the same record. The scale is set just for these two; its default is 0.
    PassItemData& first = *season->ItemsData.front();
    first.ThisSeasonLogo = logo(season->SeasonLogo, season->SeasonId, /*isCurrent=*/true);
    first.LogosScale = 1;
    PassItemData& last = *season->ItemsData.back();
    last.NextSeasonLogo = logo(season->NextSeasonLogo, season->NextSeasonId, /*isCurrent=*/false);
    last.LogosScale = 1;
    return season;
}

// Costs a full script call, as it builds the whole season to look at its levels.
bool OrvantaPassHelper::CanClaimAnyReward() {
    return std::ranges::any_of(GetOrvantaPassData()->ItemsData, &PassItemData::CanClaim);
}

// Leaves the bubble as it was when there is no current level, so the caller's defaults remain.
void OrvantaPassHelper::FillCurrentLevelProgress(OrvantaPassBubbleData& bubble) {
    const Ref<PassItemData> level = GetOrvantaPassData()->CurrentItem();
    if (!level) return;
    bubble.ProgressValue = level->ProgressData.ProgressValue;
    bubble.ProgressCounterText = level->ProgressData.ProgressCounterText;
    bubble.RewardIdText = level->ProgressData.RewardIdText;
}

// Created on the first call and kept until the program ends. Since everyone gets the same object,
// a change made through one button's reference is seen by the others.
Ref<OrvantaPassButtonViewModel> OrvantaPassHelper::PassButtonViewModel() {
    static const auto button = New<OrvantaPassButtonViewModel>();
    return button;
}

// A dry run decides first: the season starts only if the run reports nothing against it and would
// change something. Only then is the command really run, the queued requests processed and the
// notification added.
bool OrvantaPassHelper::TryStartPassSeason(MapView& view) {
    const auto start = New<StartSeasonAction>();
    const bool isDue = start->DryRun().empty() && !start->DryChanges.empty();
    if (isDue) {
        start->RealRun();
        Holder::LibProcessor->ProcessRequests(true);
        ProjectExtentions::AddNotification(&view, New<PassSeasonStartedNotification>());
    }
    // Runs even when no season was started now, so a record that is still waiting gets its turn on
    // each call.
    ExecuteTokenAcceptedDelayedAction();
    return isDue;
}

// The runner knows which records it has carried out already.
void OrvantaPassHelper::ExecuteTokenAcceptedDelayedAction() {
    if (TokenAcceptedDelayedActionData)
        Holder::App->ExecuteDelayedAction(TokenAcceptedDelayedActionData, /*executeAtCmd=*/false);
}

// The lambda holds a reference to the parameters, so they live as long as the notification may
// still ask for them.
static Ref<INotification> Activated(GuiVfxEffectTypes effect, std::string_view passName) {
    const auto shown = New<GuiVfxEffectController::ParametersOrvantaPassNewLevel>();
    shown->ShowPassActivated = true;
    shown->Title.Key = "pc_pass_activated_title";
    shown->PassName.Key = passName;
    shown->Description.Key = "pc_activated";
    return New<GuiVfxEffectNotification>(
        *Holder::GUIVfxEffectController, effect, [shown](IGuiVfxEffect&) { return shown; }, Callback<void()>());
}

// Looks for a change of the season object that sets the line's field to 1; other values, such as a
// reset to 0, show nothing. If both lines turn on in one signal, three notifications are added,
// the two for gold first.
void OrvantaPassHelper::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    const auto isActivated = [&](std::string_view line) {
        const auto change = signal.Changes.FindChange(
            [line](const ChangeValue& each) { return each.Object == "season" && each.Name == line; });
        return change && change->Value == 1;
    };
    MapView* view = Holder::AppViews->GetCurrentMapView();
    if (isActivated("golden")) {
        ProjectExtentions::AddNotification(view,
                                           Activated(GuiVfxEffectTypes::OrvantaPassNewLevel, "pc_pass_gold_button"));
        ProjectExtentions::AddNotification(view, New<PassTokenGiftedNotification>());
    }
    if (isActivated("diamond"))
        ProjectExtentions::AddNotification(view,
                                           Activated(GuiVfxEffectTypes::DiamondPassVfx, "pc_pass_diamond_button"));
}

// ---- Tokens

int32_t OrvantaPassHelper::GetBoughtTokensCount() {
    return Holder::LibModel->GetFromOurWorldNoDry("pass_tokens", "tokens", "count");
}

// A limit of 0 means unlimited. With a limit of 3, a player who has bought 2 may buy another, and
// one who has bought 3 may not. Items that are not tokens are refused outright.
bool OrvantaPassHelper::CanBuyTokensByLimit(const ShopItemDetails& item) {
    if (!item.OrvantaPassToken) return false;
    return item.Limit == 0 ||
           Holder::LibModel->GetFromOurWorldNoDry("pass_tokens", "purchased_count", IntKey(item.ItemCode)) < item.Limit;
}

std::vector<std::string> OrvantaPassHelper::GetUserNamesPassTokensDonatedFrom() {
    std::vector<std::string> names;
    const std::string season = std::to_string(GetSeasonId());
    const Dictionary* given = Read::GetSection(Holder::LibModel->our_world.get(), {"accepted_pass_tokens", season});
    if (!given) return names;
    // Only entries with the value 1 count. The names come in the order of the dictionary, and the
    // first one is what ShouldShowGotPassTokenMessage reports.
    for (const auto& [name, value] : *given)
        if (value.AsInt() == 1) names.push_back(name);
    return names;
}

// Names one giver even if there are several, and none as long as the player has no port.
std::optional<std::string> OrvantaPassHelper::ShouldShowGotPassTokenMessage() {
    if (!InventoryHelper::HasOrvantaPort()) return {};
    const std::vector<std::string> names = GetUserNamesPassTokensDonatedFrom();
    return names.empty() ? std::nullopt : std::optional(names.front());
}

// The name only tells whether there is anything to remove. It is not passed to the command, which
// therefore does not single out one giver.
void OrvantaPassHelper::RemoveDonatedFromInfo(std::string_view userNameDonatedFrom) {
    if (userNameDonatedFrom.empty()) return;
    New<RemoveAcceptedPassTokensInfo>()->ExecuteAction();
    Holder::LibProcessor->ProcessRequests(true);
}

// An empty name is always refused, an unknown one is free. After a donation at second 1000 the
// entry holds 1060: second 1059 is still refused, 1060 is allowed.
bool OrvantaPassHelper::CanDonateByCooldown(std::string_view name) {
    const auto cooldown = DonateCooldowns.find(name);
    return !name.empty() && (cooldown == DonateCooldowns.end() || Now() >= cooldown->second);
}

// Overwrites an earlier entry, so the wait starts again from now. The entries live in memory only
// and are gone after a restart.
void OrvantaPassHelper::SetDonateCooldown(std::string_view name) {
    if (!name.empty()) DonateCooldowns[std::string(name)] = Now() + DONATE_COOLDOWN_SEC;
}

// The scripts decide. If they give no usable answer, the fallback has a false result and a general
// error text, so a failed call refuses the donation.
orvanta::CanDonatePassToken OrvantaPassHelper::CanDonatePassToken(int32_t recipientCcLevel) {
    const auto question = New<Dictionary>();
    question->Set("RecipientCcLevel", recipientCcLevel);
    return Holder::LuaHelper
        ->CallFunction<orvanta::CanDonatePassToken>("zo.canUseDonatePassToken", LuaHelper::Twice(question))
        .value_or(orvanta::CanDonatePassToken{.error = {.Key = "fli_error_unknown"}});
}

// ---- Promotions and logos

Ref<OrvantaPassPromoData> OrvantaPassHelper::GetOrvantaPassPromoData() {
    const OrvantaPassActivateData data = Holder::OrvantaPassLuaHelper->GetOrvantaPassActivateData();
    // Takes the first offer for the line; when the scripts list none, the promotion data gets a
    // null in its place.
    const auto first = [&](PassItemType line) {
        const auto found = std::ranges::find(data.Passes, line, &OrvantaPassActivateWidgetModel::PassType);
        return found == data.Passes.end() ? nullptr : *found;
    };
    return New<OrvantaPassPromoData>(first(PassItemType::Golden), first(PassItemType::Diamond));
}

// The signal type tells listeners which promotion has run out. At the very second of the end the
// promotion already counts as over and there is no timer.
template <class Signal> static Ref<ITimer> GetPromoTimer(int32_t promoTill) {
    return Now() >= promoTill ? nullptr : Ref<ITimer>(New<TillTimer<Signal>>(promoTill));
}

Ref<ITimer> OrvantaPassHelper::GetGoldPromoTimer() {
    return GetPromoTimer<GoldPromoElapsedSignal>(GetOrvantaPassPromoData()->GetGoldenPromoTill());
}

Ref<ITimer> OrvantaPassHelper::GetDiamondPromoTimer() {
    return GetPromoTimer<DiamondPromoElapsedSignal>(GetOrvantaPassPromoData()->GetDiamondPromoTill());
}

// Requests this season's logo and the next one's. The next id may be 0, which DownloadSeasonLogo
// ignores.
void OrvantaPassHelper::LoadSeasonLogos() {
    if (GetSeasonId() == 0) return;
    DownloadSeasonLogo(GetSeasonId(), {});
    DownloadSeasonLogo(GetNextSeasonId(), {});
}

// Returns at once, and the callback comes later, if at all: it is not called for season 0, for a
// season without an address or after a failed download.
void OrvantaPassHelper::DownloadSeasonLogo(int32_t season, Callback<void(int32_t, Handle<Texture>)> completedCallback) {
    const std::string url = season == 0 ? "" : BattlePassLogoHelper::GetSeasonLogoUrl(season);
    if (!url.empty()) LoadLogo(season, url, std::move(completedCallback)).Forget();
}

// The address is taken by value because the coroutine goes on after its caller has returned.
Task<> OrvantaPassHelper::LoadLogo(int32_t season, std::string url,
                                   Callback<void(int32_t, Handle<Texture>)> completed) {
    const Handle<Texture> picture = co_await Holder::TextureDownloadManager->Load(url, -1, -1, /*addToPool=*/true);
    // A picture counts only if it bears the requested address as its name; any other result is
    // logged as a failure.
    if (picture && picture->Name() == url) co_return completed(season, picture);
    zoLog::Warn("OrvantaPassHelper::DownloadSeasonLogo", "Failed to download season texture " + url);
}

} // namespace orvanta
