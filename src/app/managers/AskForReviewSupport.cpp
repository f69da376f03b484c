/*
 * Decides whether to ask for a review, shows the dialog and remembers the answer. A won battle
 * sets a flag; ShowRateMeDialogIfNeed then runs the checks of NeedShowRateMeDialog and, if they
 * pass, opens the feedback window, or the store dialog directly on WSA and in the editor. The
 * handlers of the answers write an AskForReviewData record under one prefs key, and the next check
 * reads that record to space out or stop further asking. Forced calls skip the checks.
 */
#include "app/managers/AskForReviewSupport.h"

#include "app/managers/FeedbackManager.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/AskForReviewConstants.h"
#include "core/log/zoLog.h"
#include "core/services/Service.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "localisation/LocaleManager.h"
#include "model/rules/LibProcessor.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/UwpHelper.h"
#include "platform/statistics/StatSender.h"
#include "tools/settings/FeedbackTool.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

using Texts = GlobalConstants::AskForReviewConstants;

namespace {

constexpr std::string_view dataKey = "ask_for_review_data";

// Whole days, rounded down: 86399 seconds give 0 and 172800 give 2.
int32_t DaysSince(int32_t seconds) {
    return (DateTimeUtils::GetCurrentUNIXTimestamp() - seconds) / 86400;
}

} // namespace

// Keeps the service lookups out of the header, which only forward declares this struct. The types
// are written with orvanta:: because the members have the same names.
struct ReviewServices {
    explicit ReviewServices(Container& container) : container(container) {}
    // Must stay the first member: the initializers below read this reference, and members are
    // initialized in the order of declaration.
    Container& container;
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::BuildSettingsAsset> BuildSettings{container};
    Service<orvanta::DODAdevizuZezoror> Plugin{container};
    Service<orvanta::FeedbackManager> FeedbackManager{container};
    Service<orvanta::LibProcessor> LibProcessor{container};
    Service<orvanta::LocaleManager> LocaleManager{container};
    Service<orvanta::PlayerPrefsManager> Prefs{container};
    Service<orvanta::StatSender> StatSender{container};
    Service<orvanta::UwpHelper> UwpHelper{container};
};

AskForReviewSupport::AskForReviewSupport(Container& container)
    : _s(std::make_unique<ReviewServices>(container))
    , _cts(CancellationSource::Create()) {}

// Defaulted here and not in the header, because unique_ptr needs the complete ReviewServices to
// delete it.
AskForReviewSupport::~AskForReviewSupport() = default;

// Cancels before disposing, while the source can still signal its tokens.
void AskForReviewSupport::Dispose() {
    _cts.Cancel();
    _cts.Dispose();
}

// NeedShowRateMeDialog demands JustFromBattleAndWon and clears it, so one win pays for one full
// check.
void AskForReviewSupport::SetJustFromBattleAndWonFlag() {
    FirstTimeUpdateControlForRateMe = true;
    JustFromBattleAndWon = true;
}

// With force the check is not even called, so the battle flag stays as it was. Mail.ru gets no
// dialog either way.
Task<> AskForReviewSupport::ShowRateMeDialogIfNeed(bool force) {
    if (PlatformHelper::IsMailRu()) co_return;
    if (force || co_await NeedShowRateMeDialog(_cts.Token())) ShowReviewDialog();
}

// Is this the moment?

bool AskForReviewSupport::EnoughtTimeSinceLastTouchPassed() const {
    // Without a TouchControl the last touch counts as time 0. With the default of 5 seconds, a
    // touch at 8 blocks the dialog at 12 (4 seconds) and allows it at 13.
    const float lastTouch = TouchControl::isInstantinated() ? TouchControl::instance()->lastTouchTime : 0;
    return Time::Real() - lastTouch >=
           static_cast<float>(_s->LibProcessor->GetReviewOpts("min_unactive_seconds_interval", 5));
}

bool AskForReviewSupport::EnoughtDaysSinceFirstLaunchPassed() const {
    // The install time is stored as text in seconds. If it doesn't parse, the check passes; an
    // install 4 days and 23 hours old counts as 4 days and fails the default of 5.
    const std::optional<int32_t> installed = Strings::ParseInt(_s->Prefs->GetString("installed_for_rate"));
    return !installed || DaysSince(*installed) >=
                             _s->LibProcessor->GetReviewOpts("min_days_difference_after_game_first_start_time", 5);
}

bool AskForReviewSupport::EnoughtFame() const {
    return _s->LibProcessor->fame() >= _s->LibProcessor->GetReviewOpts("min_fame_count", 500);
}

bool AskForReviewSupport::EnoughtTimeSinceLastAsk(int32_t lastAskTime, int32_t askCount) const {
    const std::vector<std::string> intervals =
        _s->LibProcessor->GetReviewOpts("rate_me_days_interval_to_show", std::vector<std::string>{"2", "4", "8", "14"});
    // Must come before the index below, where an empty list would make 0 - 1 wrap around in
    // size_t.
    if (intervals.empty()) return true;
    // Clamps the count to the list: with the default intervals, 1 ask waits 2 days, 2 wait 4, and
    // 4 or more wait 14. The lower bound of 1 keeps a zero count from wrapping.
    const size_t place = std::min(static_cast<size_t>(std::max(askCount, 1)), intervals.size()) - 1;
    const std::optional<int32_t> days = Strings::ParseInt(intervals[place]);
    // An interval that isn't a number means no dialog.
    return days && DaysSince(lastAskTime) >= *days;
}

Task<bool> AskForReviewSupport::NeedShowRateMeDialog(CancellationToken token) {
    const AppGlobalState& state = *_s->AppGlobalState;
    // These tests change nothing, so a bad moment, such as a touch 2 seconds ago, keeps the battle
    // flag for a later call.
    if (!ShowRateMeThisSession || !JustFromBattleAndWon || state.AppState != AppState::Builder ||
        state.IsSyncInProgress() || !EnoughtTimeSinceLastTouchPassed()) {
        co_return false;
    }
    // Spent here, before the remaining checks, so a refusal below waits for the next won battle.
    JustFromBattleAndWon = false;
    // The assignment is intended: it returns false and also switches off further unforced asking
    // through ShowRateMeThisSession.
    if (!EnoughtDaysSinceFirstLaunchPassed()) co_return ShowRateMeThisSession = false;

    const std::optional<AskForReviewData> data = co_await ReadAskForReviewPrefs(token);
    // Covers both no record and an unreadable one; then fame alone decides.
    if (!data) co_return EnoughtFame();
    const int32_t version = _s->BuildSettings->versionNumber;
    // A new main version asks anew.
    if (data->VersionNumber / 10000 < version / 10000) {
        // Dividing by 10000 compares main versions: a record from 30412 is dropped under 40001 (3
        // < 4) but kept under 30500. The drop also forgets a review or a "never".
        _s->Prefs->DeleteKey(dataKey);
        _s->Prefs->Save();
        co_return EnoughtFame();
    }
    if (data->AskCount == 0) co_return EnoughtFame();
    // A given review or a "never" blocks the dialog until the main version grows.
    co_return !data->AlreadyReviewed && !data->NeverChosen && EnoughtFame() &&
        EnoughtTimeSinceLastAsk(data->LastAskDate, data->AskCount);
}

// The answers

Task<std::optional<AskForReviewData>> AskForReviewSupport::ReadAskForReviewPrefs(CancellationToken) {
    if (!_s->Prefs->HasKey(dataKey)) co_return std::nullopt;
    std::string text;
    // The callback fills a local by reference, so it has to run before the read below. A missing
    // value becomes empty text and ends as no record.
    _s->Prefs->GetStringEncrypted(dataKey, [&text](std::optional<std::string> value) { text = value.value_or(""); });
    try {
        if (!text.empty()) co_return Json::ReadRecord<AskForReviewData>(text);
    } catch (const std::exception& error) {
        // A damaged record is logged and then treated as absent, so it cannot stop the prompt for
        // good.
        zoLog::Warn(this, error.what());
    }
    co_return std::nullopt;
}

Task<> AskForReviewSupport::SetAskForReviewDataPrefsAfterDialogFinished(bool opened, bool never) {
    AskForReviewData data = (co_await ReadAskForReviewPrefs({})).value_or(AskForReviewData());
    const int32_t version = _s->BuildSettings->versionNumber;
    // The count belongs to the exact version, not the main one: 3 asks under 30412 become 1 after
    // an answer under 30500, and the intervals start over. A missing record has version 0 and also
    // starts at 1.
    data.AskCount = data.VersionNumber == version ? data.AskCount + 1 : 1;
    data.LastAskDate = DateTimeUtils::GetCurrentUNIXTimestamp();
    // Both flags are overwritten, not merged, so the latest answer wins.
    data.NeverChosen = never;
    data.AlreadyReviewed = opened;
    data.VersionNumber = version;
    _s->Prefs->SetStringEncrypted(dataKey, Json::WriteRecord(data), [] {});
}

void AskForReviewSupport::OnAskForReviewOpenMarket() {
    SetAskForReviewDataPrefsAfterDialogFinished(true, false).Forget();
    _s->StatSender->SendRateMeDialogOpenMarket();
}

void AskForReviewSupport::OnAskForReviewRemindMeLater() {
    SetAskForReviewDataPrefsAfterDialogFinished(false, false).Forget();
    _s->StatSender->SendRateMeDialogRemindMeLater();
}

void AskForReviewSupport::OnAskForReviewDontAskAgain() {
    SetAskForReviewDataPrefsAfterDialogFinished(false, true).Forget();
    _s->StatSender->SendRateMeDialogDontAskAgain();
}

void AskForReviewSupport::OnFeedback() {
    const std::string address =
        FormatOrAsIs(ConfigConstants::feedback_url, GlobalConstants::GAME_NAME_SMALL,
                     NameOf(PlatformHelper::currentPlatform()), _s->LocaleManager->CurrentLocale());
    Application::OpenAddress(address);
    // Sending feedback is stored like "never", so the player isn't prompted again under this main
    // version.
    SetAskForReviewDataPrefsAfterDialogFinished(false, true).Forget();
}

// The dialogs

void AskForReviewSupport::ShowReviewDialog() {
    // WSA and the editor have no feedback window step and go straight to the store dialog.
    if (PlatformHelper::IsWsaPlatformOrEditor()) return ShowAskForReviewDialog();
    _feedbackTool = _s->FeedbackManager->ShowZoFeedbackWindow();
    if (_feedbackTool) SubscribeToFeedbackEvents();
}

// The window's events call back into this object; UnsubscribeToFeedbackEvents must undo each of
// them, so an event added here needs its line there too.
void AskForReviewSupport::SubscribeToFeedbackEvents() {
    _feedbackTool->MayBeLaterEvent.Set({this, &AskForReviewSupport::OnAskForReviewRemindMeLater});
    _feedbackTool->NeverAskAgainEvent.Set({this, &AskForReviewSupport::OnAskForReviewDontAskAgain});
    _feedbackTool->RateTheAppEvent.Set({this, &AskForReviewSupport::ShowAskForReviewDialog});
    _feedbackTool->FeedbackEvent.Set({this, &AskForReviewSupport::OnFeedback});
    _feedbackTool->DestroySelf.Add(this, &AskForReviewSupport::UnsubscribeToFeedbackEvents);
}

void AskForReviewSupport::UnsubscribeToFeedbackEvents() {
    // Emptying the member first makes a second call return at once, and the local reference keeps
    // the tool for the lines below.
    const Ref<FeedbackTool> tool = std::exchange(_feedbackTool, nullptr);
    if (!tool) return;
    tool->MayBeLaterEvent.Clear();
    tool->NeverAskAgainEvent.Clear();
    tool->RateTheAppEvent.Clear();
    tool->FeedbackEvent.Clear();
    tool->DestroySelf.Remove(this, &AskForReviewSupport::UnsubscribeToFeedbackEvents);
}

void AskForReviewSupport::ShowAskForReviewDialog() {
    if (!PlatformHelper::IsWsaPlatformOrEditor()) return _s->Plugin->OpenReview();
    // OnStoreDialogClosed recognises the answer by comparing button texts, so the same constants
    // must be used in both places. The callback captures this, so the object has to outlive the
    // dialog.
    _s->UwpHelper->AskForReview(
        {Texts::DialogTitle, Texts::DialogDescription, Texts::OpenButtonText, Texts::LaterButtonText,
         Texts::NeverButtonText},
        [this](std::exception_ptr error, std::string chosen) { OnStoreDialogClosed(error, chosen); });
}

void AskForReviewSupport::OnStoreDialogClosed(std::exception_ptr error, const std::string& chosen) {
    // On an error no answer is stored, so the ask count and the last ask date stay as they were.
    if (error) {
        zoLog::Error(this, ErrorText(error));
        return _s->StatSender->SendRateMeDialogShowError(ErrorText(error));
    }
    if (chosen == std::string_view(Texts::OpenButtonText)) {
        zoLog::Info(this, "ShowAskForReviewDialog -> action done: Open");
        OnAskForReviewOpenMarket();
    } else if (chosen == std::string_view(Texts::LaterButtonText)) {
        zoLog::Info(this, "ShowAskForReviewDialog -> action done: Later");
        OnAskForReviewRemindMeLater();
    } else {
        // Any text other than Open or Later ends here and is stored as "never"; a new button needs
        // its own branch above.
        zoLog::Info(this, "ShowAskForReviewDialog -> action done: Never");
        OnAskForReviewDontAskAgain();
    }
    _s->StatSender->SendRateMeDialogShowSuccess();
}

} // namespace orvanta
