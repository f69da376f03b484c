/*
 * Offers a rewarded video, plays it and grants the reward once it has been watched to the end.
 * YesHandler hides the buttons and starts the ad, whose outcome comes back through the static
 * events of RewardedVideoManager: a finished ad runs GetVideoReward and starts the form's
 * animation, a skipped or failed one brings the buttons back with a message.
 * IgnoreAndroidBackButton is set for the time of the ad, and both outcomes clear it.
 */
#include "tools/shop/VideoAdsTool.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormShowVideoConstants.h"
#include "core/log/zoLog.h"
#include "core/tasks/zoTimer.h"
#include "core/values/MathUtil.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/ads/RewardedVideoManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/PassActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/offers/UIFormShowVideo.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormShowVideoConstants;

VideoAdsTool::VideoAdsTool(MapView* view, StatSender& statSender, RewardedVideoManager& rewardedVideoManager,
                           LibModel& libModel, PlayerPrefsManager& playerPrefsManager, SyncQueue& syncQueue)
    : ToolBase(view)
    , _statSender(statSender)
    , _rewardedVideoManager(rewardedVideoManager)
    , _libModel(libModel)
    , _playerPrefsManager(playerPrefsManager)
    , _syncQueue(syncQueue) {}

VideoAdsTool::~VideoAdsTool() = default;

void VideoAdsTool::AddAllForms() {
    RegisterProxy<UIFormShowVideo>([this](UIFormShowVideo& form) { InitForm(form); })->ShowModal();
}

// The events are static and outlive the tool, so each Add here needs its matching Remove in
// UnsubscribeToEvents. The step is kept in _adStep so that the start and the finish of an ad are
// reported under the same number.
void VideoAdsTool::Initialize() {
    RewardedVideoManager::OnFinished.Add(this, &VideoAdsTool::OnFinishedEvent);
    RewardedVideoManager::OnSkipped.Add(this, &VideoAdsTool::OnNotWatchedEvent);
    RewardedVideoManager::OnFailed.Add(this, &VideoAdsTool::OnNotWatchedEvent);
    _adStep = _libModel.GetCurrentVideoAdStep();
}

void VideoAdsTool::UnsubscribeToEvents() {
    RewardedVideoManager::OnFinished.Remove(this, &VideoAdsTool::OnFinishedEvent);
    RewardedVideoManager::OnSkipped.Remove(this, &VideoAdsTool::OnNotWatchedEvent);
    RewardedVideoManager::OnFailed.Remove(this, &VideoAdsTool::OnNotWatchedEvent);
}

void VideoAdsTool::InitForm(UIFormShowVideo& form) {
    Subscribe(form.CloseEvent, &VideoAdsTool::CloseHandler);
    Subscribe(form.NoEvent, &VideoAdsTool::NoHandler);
    Subscribe(form.YesEvent, &VideoAdsTool::YesHandler);
    form.ShowButtons();
    form.BottomText->SetText(BottomText());
}

std::string VideoAdsTool::BottomText() const {
    const std::vector<MinMax> ranges = _libModel.GetVideoRewardsMinMaxDeduvasCount();
    // Must come before the clamp, whose upper bound would be -1 for an empty list, below its lower
    // bound of 0.
    if (ranges.empty()) return {};
    // A step past the end uses the last range: with 3 ranges, step 5 becomes index 2. A range such
    // as 5 to 5 gives an empty label.
    const int32_t step = std::clamp(_libModel.GetCurrentVideoAdStep(), 0, static_cast<int32_t>(ranges.size()) - 1);
    const MinMax& range = ranges[step];
    return range.min < range.max ? FormatOrAsIs(Texts::BottomLabelText.Text(), range.min, range.max) : std::string();
}

void VideoAdsTool::YesHandler() {
    _statSender.SendUserAdStart(_adStep);
    IgnoreAndroidBackButton = true;
    // Hidden before ShowAd, so that a failure reported at once can still show the buttons again.
    GetUIForm<UIFormShowVideo>([](UIFormShowVideo& form) { form.HideButtons(); });
    _rewardedVideoManager.ShowAd();
}

void VideoAdsTool::NoHandler() {
    // Stores a moment in server time, not a duration, so changing the device clock does not move
    // it.
    _playerPrefsManager.SetInt(DONT_SHOW_VIDEO_PREFS_KEY, _syncQueue.ServerTimeSec() + SecondsAfterNo);
    _playerPrefsManager.Save();
    _statSender.SendUserAdsOut();
    Destroy(false);
}

void VideoAdsTool::OnFinishedEvent(int32_t) {
    // Keeps the tool alive through this handler, which may call Destroy, and through the delayed
    // lambda, which copies the Ref.
    const Ref self(this);
    IgnoreAndroidBackButton = false;
    _statSender.SendUserAdFinished(_adStep);
    const auto action = New<GetVideoReward>();
    // A trial run first: a non-empty error means that the reward is refused, so nothing is run or
    // sent and the tool closes.
    if (const std::string error = action->DryRun(); !error.empty()) {
        zoLog::Warn(this, "onFinishedEvent -> err: " + error);
        return Destroy(false);
    }
    action->RealRun();
    View()->SendActions(/*notifyNow=*/true);
    // Copied out as a plain number, so the lambda does not need the action later.
    const int32_t reward = action->SpiceReward()->Value;
    // A few frames later, when the form is drawn again after the video.
    zoTimer::SkipFrames(
        [self, reward] {
            // The tool may have been closed within those 5 frames; the Ref keeps the object, not
            // its form.
            if (self->IsDestroying()) return;
            self->GetUIForm<UIFormShowVideo>([reward](UIFormShowVideo& form) { form.StartAnimation(reward); });
        },
        5);
}

// Shared by skipped and failed ads. It undoes what YesHandler did, so the player can try again or
// refuse; no reward action is created and the tool stays open.
void VideoAdsTool::OnNotWatchedEvent(int32_t) {
    IgnoreAndroidBackButton = false;
    GetUIForm<UIFormShowVideo>([](UIFormShowVideo& form) { form.ShowButtons(); });
    MessageBoxOptions options;
    options.Modal = true;
    options.SetUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, GlobalConstants::DialogStrings::Error.Text(), Texts::WatchTillEnd.Text());
    };
    AddMessageBoxTool(std::move(options)).Forget();
}

} // namespace orvanta
