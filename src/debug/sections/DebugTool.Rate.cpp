/*
 * Adds the rows for ads, Lua statistics and the request for a review. The review rows work on two
 * stored values, the install time and the record of the last request, and move them back by a day
 * at a time so that waiting periods can be tried without waiting. Rate Info reads both values and
 * shows them in a popup. Handlers that await something are started from their row with Forget,
 * since a row cannot wait for them.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/AskForReviewSupport.h"
#include "app/managers/PopupsManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "platform/ads/RewardedVideoManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/records/PopupParameters.h"

namespace orvanta {

void DebugTool::AddAdsMenu() {
    AddButton(DebugMenu::AdsMenu, "[Global] Check video", [] { Holder::RewardedVideoManager->IsVideoAvailable(); });
    AddButton(DebugMenu::AdsMenu, "[Global] Show video", [] { Holder::RewardedVideoManager->ShowAd(); });
}

void DebugTool::AddLuaMenu() {
    AddCheckBox(DebugMenu::LuaMenu, "Stats enabled", Holder::LuaHelper->LuaStats(),
                [] { Holder::LuaHelper->SetLuaStats(!Holder::LuaHelper->LuaStats()); });
}

// ---- The game's own request for a review

static constexpr std::string_view InstalledKey = "installed_for_rate", ReviewKey = "ask_for_review_data";
static constexpr int32_t Day = 24 * 60 * 60;

static int32_t Now() {
    return DateTimeUtils::GetCurrentUNIXTimestamp();
}

static int32_t InstalledAt() {
    // A missing value, or one that is not a number, counts as installed right now.
    return Strings::ParseInt(Holder::StoredPrefsManager->GetString(InstalledKey)).value_or(Now());
}

static std::string DaysSince(int32_t at) {
    // Whole days, rounded down: 90000 seconds give 1, and 86399 give 0.
    return Format("{0} days ago.\n", (Now() - at) / Day);
}

static std::string Choice(const AskForReviewData& data) {
    // The order decides when several marks are set: a refusal hides a review, and the count
    // matters only when neither is set.
    if (data.NeverChosen) return "No, thx";
    if (data.AlreadyReviewed) return "Rate now";
    return data.AskCount != 0 ? "Later" : "None";
}

static Task<> RateInfoHandler() {
    const std::optional<AskForReviewData> data = co_await Holder::AskForReviewSupport->ReadAskForReviewPrefs({});
    auto popup = New<PopupParameters>();
    popup->popup_type = "custom";
    popup->title = "Rate Me Info";
    // The key itself is tested, because InstalledAt falls back to the current time and so cannot
    // tell a missing value from a fresh install.
    popup->description = Holder::StoredPrefsManager->HasKey(InstalledKey)
                             ? "Game installed  " + DaysSince(InstalledAt())
                             : "Just Installed\n";
    popup->description +=
        data ? "Last 'Rate me' was shown " + DaysSince(data->LastAskDate) + "User Choice - " + Choice(*data)
             : "Last 'Rate me' was shown 0 days ago.\nUser Choice - None";
    popup->window_height = 200;
    popup->window_width = 600;
    co_await Holder::PopupsManager->ShowPopups({popup});
}

static Task<> AddOneDayPassedToRateInfoHandler() {
    const std::optional<AskForReviewData> stored = co_await Holder::AskForReviewSupport->ReadAskForReviewPrefs({});
    AskForReviewData data = stored.value_or(AskForReviewData());
    // A date of 0 means no request yet and is replaced by the current time, so the first press
    // gives one day ago and the second gives two. Subtracting from 0 would give a negative date.
    data.LastAskDate = (data.LastAskDate > 0 ? data.LastAskDate : Now()) - Day;
    // The whole record is written back, so the choice and the count stay as they were. Without a
    // stored record, a default one is saved with the new date.
    Holder::StoredPrefsManager->SetStringEncrypted(ReviewKey, Json::WriteRecord(data), {});
}

static void AddOneDayPassedToGameInstalledHandler() {
    Holder::StoredPrefsManager->SetString(InstalledKey, std::to_string(InstalledAt() - Day));
}

static void RateInfoResetHandler() {
    // The install time is set again rather than deleted, so Rate Info then says 0 days ago and not
    // "Just Installed".
    Holder::StoredPrefsManager->SetString(InstalledKey, std::to_string(Now()));
    Holder::StoredPrefsManager->DeleteKey(ReviewKey);
}

void DebugTool::AddRateMenu() {
    constexpr std::string_view menu = DebugMenu::RateMenu;
    AddButton(menu, "Rate Info", [] { RateInfoHandler().Forget(); });
    AddButton(menu, "-1 Day Ask For Rate Me", [] { AddOneDayPassedToRateInfoHandler().Forget(); });
    AddButton(menu, "-1 Day Game Installed", &AddOneDayPassedToGameInstalledHandler);
    AddButton(menu, "Rate Info Reset", &RateInfoResetHandler);
    AddButton(menu, "Show Forced", [this] {
        CloseForm();
        Holder::AskForReviewSupport->ShowRateMeDialogIfNeed(/*force=*/true).Forget();
    });
}

} // namespace orvanta
