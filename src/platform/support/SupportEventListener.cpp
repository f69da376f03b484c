/*
 * Watches for the hidden gestures in every frame and for requests from the web page, and starts a
 * support message. OnFrame first lets a running job finish, then checks the gesture and the
 * throttle, and stores the new job in _job. The web request takes a path of its own: it bypasses
 * job and throttle and hands the encrypted logs back to the page.
 */
#include "platform/support/SupportEventListener.h"

#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/Input.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/support/SupportDataProvider.h"
#include "platform/support/SupportManager.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<SupportEventListener> registered;

void SupportEventListener::Construct(SupportManager& supportManager, UICamera& uiCamera,
                                     SupportDataProvider& supportDataProvider, UserInfo& userInfo) {
    _supportManager = &supportManager;
    _uiCamera = &uiCamera;
    _supportDataProvider = &supportDataProvider;
    _userInfo = &userInfo;
    if (!PlatformHelper::IsZoIdWebGlPlatform()) return;
    zoLog::Info(this, "Will listen for webgl support requests");
    ZoIdWebGLLib::SupportRequest.Add(this, &SupportEventListener::OnSupportRequest);
}

// The event is static and outlives this component, so it must not keep a handler that points here.
void SupportEventListener::OnRemoved() {
    ZoIdWebGLLib::SupportRequest.Remove(this, &SupportEventListener::OnSupportRequest);
}

void SupportEventListener::OnFrame() {
    // The job includes the pause after the message, so keys or fingers that are still down do not
    // start another one meanwhile.
    if (_job.IsPending()) return;
    const bool hasKeys = !Application::IsMobile();
    if (hasKeys) {
        if (!HotKeysHeldLongEnough()) return;
    } else {
        const size_t touches = Input::Touches().size();
        if (ShowsOrHidesGui(touches) || touches != SupportTouchCount) return;
    }
    // Real time, so the game's time scale does not matter. As the last time starts at 0, requests
    // are also refused until the clock has passed 5.
    if (Time::Real() - _lastComposeCompletedAt <= MinDelayBetweenLogSending) {
        return zoLog::Warn(this, "Can't sent logs - throttle closed");
    }
    _job = Compose(/*withoutDialog=*/hasKeys);
}

bool SupportEventListener::HotKeysHeldLongEnough() {
    // Letting go of any one key starts the count afresh.
    if (!Input::Key(KeyCode::L) || !Input::Key(KeyCode::O) || !Input::Key(KeyCode::Space)) {
        _firstTimeHotKeysPressed.reset();
        return false;
    }
    if (!_firstTimeHotKeysPressed) _firstTimeHotKeysPressed = Time::Real();
    return Time::Real() - *_firstTimeHotKeysPressed > HOT_KEYS_DELAY_SECONDS;
}

// Testers can give the same four fingers another meaning.
bool SupportEventListener::ShowsOrHidesGui(size_t touches) {
    if (!Feature::TestServer() || !DebugTool::ShowHideGUIBy4Fingers) return false;
    const bool held = touches == SupportTouchCount;
    // Switches once per touch: finger counts of 4, 4, 3, 4 in successive frames switch twice. True
    // is returned for other counts too, so no support message starts while this meaning is on.
    if (held && !_uiCameraActivityUpdated) _uiCamera->ShowHideGUI();
    _uiCameraActivityUpdated = held;
    return true;
}

Task<> SupportEventListener::Compose(bool withoutDialog) {
    const Outcome<void> outcome = co_await WaitForComposeSupport(withoutDialog).With(DestroyToken()).Quietly();
    // A cancelled job leaves the time alone, since the component is then being removed.
    if (!outcome.Cancelled) _lastComposeCompletedAt = Time::Real();
}

Task<> SupportEventListener::WaitForComposeSupport(bool withoutDialog) {
    const CancellationToken token = DestroyToken();
    if (!withoutDialog) {
        for (const Deadline deadline(waitingTime, TimeKind::Real); !deadline.IsReached();) {
            // Checked in each frame until the deadline; one finger more or less ends the attempt.
            if (Input::Touches().size() != SupportTouchCount) co_return;
            co_await Frame::Next(token);
        }
    }
    co_await _supportManager->ComposeSupportMessage(withoutDialog, "", "", "", /*isModal=*/true);
    co_await Frame::Delay(waitingTime, TimeKind::Real, token);
}

// Nobody waits for this coroutine, so it takes its own copies of the arguments and the id, and
// catches its errors itself. The provider is a reference and has to outlive it.
static Task<> Answer(SupportRequestEventArgs args, SupportDataProvider& provider, std::string userId) {
    try {
        zoLog::Info("SupportEventListener", "Received webgl support request");
        const std::string logs = co_await provider.CreateEncryptedB64Logs(/*withScreenshot=*/true);
        // The page gets an answer even when the logs failed; they are then null instead of an
        // empty string.
        args.SupportRequestAnswer({logs.empty() ? std::nullopt : std::optional(logs), userId, {}});
    } catch (...) {
        zoLog::Error("SupportEventListener", "Failed to react to support request from webgl", std::current_exception());
    }
}

void SupportEventListener::OnSupportRequest(const SupportRequestEventArgs& args) {
    Answer(args, *_supportDataProvider, _userInfo->uniqueIdentifier()).Forget();
}

} // namespace orvanta
