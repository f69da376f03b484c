/*
 * Boils several kinds of events down to one answer, whether the player can act, and reports it
 * through ZoEventsHelper. The handlers for clickable items, cutscenes, camera modes, loading
 * screens and pause end in SendActivity. There popups, comics, blur screens and the preloader may
 * change the answer, which then goes out at once or after a delay. A new report cancels one that
 * still waits, so the latest wins.
 */
#include "features/common/ChangeActivityHelper.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/PopupsManager.h"
#include "app/signals/AppSignals.h"
#include "app/signals/ScreenSignals.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "features/story/ComicsHelper.h"
#include "platform/statistics/ZoEventsHelper.h"
#include "ui/mvvm/views/ClickCallbacks.h"
#include "ui/story/ComicsViewModel.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

ChangeActivityHelper::ChangeActivityHelper(Container& container) : _container(container) {
    // On other platforms nothing is subscribed, so no report is made.
    if (!PlatformHelper::IsZoIdWebGlPlatform()) return;
    using Self = ChangeActivityHelper;
    SignalBus& signals = container.Get<SignalBus>();
    signals.Subscribe<OnClickableItemEnabledChangedSignal>(this, &Self::OnClickableItemEnabledChanged);
    signals.Subscribe<OnCutsceneChangedSignal>(this, &Self::OnCutsceneChanged);
    signals.Subscribe<PreloaderToolDestroyedSignal>(this, &Self::OnLoadingScreenDestroyed);
    signals.Subscribe<BlurScreenToolDestroyedSignal>(this, &Self::OnLoadingScreenDestroyed);
    signals.Subscribe<OnPauseChangedSignal>(this, &Self::OnPauseChanged);
    signals.Subscribe<OnQuitSignal>(this, &Self::OnQuit);
    container.Get<GameCamera>().CameraModeChanged.Add(this, &Self::OnCameraModeChanged);
    FollowScreens(true);
}

ChangeActivityHelper::~ChangeActivityHelper() {
    // These events are static and outlive this object, so they must not keep a pointer to it.
    FollowScreens(false);
    // A delayed report would otherwise resume and use the container after this object has gone.
    _sending.Cancel();
}

void ChangeActivityHelper::FollowScreens(bool follow) {
    // Adding and removing share one list of events, so the two cannot drift apart.
    const auto hear = [&](auto& event, auto method) {
        if (follow)
            event.Add(this, method);
        else
            event.Remove(this, method);
    };
    using Self = ChangeActivityHelper;
    hear(ComicsViewModel::OnUiInteractivityChangedEvent, &Self::OnComicsInteractivityChanged);
    hear(ButtonOnClickCallback::OnButtonBindingCallbackBaseEnabledChangedEvent,
         &Self::OnBoundItemEnabledChanged<Button>);
    hear(StandardButtonOnClickWithSenderCallback::OnButtonBindingCallbackBaseEnabledChangedEvent,
         &Self::OnBoundItemEnabledChanged<Button>);
    hear(UITriggerOnClickCallback::OnTriggerBindingCallbackBaseEnabledChangedEvent,
         &Self::OnBoundItemEnabledChanged<UITrigger>);
    hear(UITriggerOnClickWithSenderCallback::OnTriggerBindingCallbackBaseEnabledChangedEvent,
         &Self::OnBoundItemEnabledChanged<UITrigger>);
}

template <class Item> void ChangeActivityHelper::OnBoundItemEnabledChanged(Item* item, bool enabled) {
    // The item's address serves as its key, so it has to be disabled through the same pointer that
    // enabled it.
    OnClickableItemEnabledChanged({.Sender = item, .Enabled = enabled});
}

void ChangeActivityHelper::OnClickableItemEnabledChanged(const OnClickableItemEnabledChangedSignal& signal) {
    if (signal.Enabled) {
        // Being a set, it holds an item that was enabled twice only once, and one disabling
        // removes it.
        _activities.insert(signal.Sender);
        SendActivity(true, /*instantly=*/false);
    } else if (_activities.erase(signal.Sender) > 0 && !IsActive() && _preloaderOrBlurScreen) {
        SendActivity(false, /*instantly=*/true);
    }
}

void ChangeActivityHelper::OnCutsceneChanged(const OnCutsceneChangedSignal& signal) {
    SendActivity(!signal.Enabled, /*instantly=*/true);
}

void ChangeActivityHelper::OnCameraModeChanged(CameraMode mode) {
    _preloaderOrBlurScreen =
        mode == CameraMode::Space || mode == CameraMode::SplashScreen || mode == CameraMode::Preloader;
    // At once only when the new mode is one of those three and nothing can be pressed; otherwise
    // the report waits and a later change may replace it.
    SendActivity(IsActive(), /*instantly=*/_preloaderOrBlurScreen && !IsActive());
}

void ChangeActivityHelper::OnPauseChanged(const OnPauseChangedSignal& signal) {
    _paused = signal.Pause;
    // Pausing reports false at once and skips the overrides. Resuming goes by the enabled items,
    // with overrides and delay.
    SendActivity(!_paused && IsActive(), /*instantly=*/_paused, /*noOverrides=*/_paused);
}

// What covers the game decides for itself.
bool ChangeActivityHelper::CheckActivityOverrides(bool active) const {
    if (active && _paused) return false;
    // The order decides who has the say. An active popup keeps the caller's answer; after it
    // comics, then a blur screen, then the preloader replace that answer with their own, so even
    // false can become true.
    if (_container.Get<PopupsManager>().AnyPopupIsActive()) return active;
    const ComicsHelper& comics = _container.Get<ComicsHelper>();
    if (comics.IsComicsActive()) return comics.AnyInteractiveUIElementsIsActive();
    const BlurScreenManager& screens = _container.Get<BlurScreenManager>();
    if (screens.ToolActive()) return screens.AnyBlurScreenInteractiveUIElementsIsActive();
    return screens.ShowingPreloader() ? screens.AnyPreloaderInteractiveUIElementsIsActive() : active;
}

void ChangeActivityHelper::SendActivity(bool active, bool instantly, bool noOverrides) {
    if (!noOverrides) active = CheckActivityOverrides(active);
    const CancellationToken token = _sending.Restart(); // What waits to be told is out of date.
    if (instantly) {
        _container.Get<ZoEventsHelper>().SendZoEventGamePlayActivityChanged(active);
    } else {
        SendLater(active, token).Forget();
    }
}

Task<> ChangeActivityHelper::SendLater(bool active, CancellationToken token) {
    // The wait gives true when it was cancelled, so a replaced report ends here unsent. Unscaled
    // time keeps the delay the same when the game's time scale changes.
    if (co_await Frame::Delay(SendActivityDelay, TimeKind::Unscaled, token).Quietly()) co_return;
    _container.Get<ZoEventsHelper>().SendZoEventGamePlayActivityChanged(active);
}

} // namespace orvanta
