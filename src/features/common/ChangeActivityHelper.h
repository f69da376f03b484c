#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class OnClickableItemEnabledChangedSignal;
class OnCutsceneChangedSignal;
class OnPauseChangedSignal;
enum class CameraMode : int32_t;

// Tells the web portal whether the player is playing: whether there is anything that he could press. Other platforms
// do not ask.
class ChangeActivityHelper {
public:
    static constexpr float SendActivityDelay = 0.5f; // seconds; of several changes within it, the last is told

    explicit ChangeActivityHelper(Container& container);
    ~ChangeActivityHelper();

private:
    void FollowScreens(bool follow); // whose events are those of whole classes
    template <class Item> void OnBoundItemEnabledChanged(Item* item, bool enabled); // its click goes to a view model
    void OnClickableItemEnabledChanged(const OnClickableItemEnabledChangedSignal& signal);
    void OnCutsceneChanged(const OnCutsceneChangedSignal& signal);
    void OnCameraModeChanged(CameraMode mode);
    void OnComicsInteractivityChanged(bool interactive) { SendActivity(interactive, /*instantly=*/!interactive); }
    void OnLoadingScreenDestroyed() { SendActivity(IsActive(), /*instantly=*/!IsActive()); }
    void OnPauseChanged(const OnPauseChangedSignal& signal);
    void OnQuit() { SendActivity(false, /*instantly=*/true, /*noOverrides=*/true); }

    bool IsActive() const { return !_activities.empty(); }
    bool CheckActivityOverrides(bool active) const;
    void SendActivity(bool active, bool instantly, bool noOverrides = false);
    Task<> SendLater(bool active, CancellationToken token);

    Container& _container;
    std::set<const void*> _activities; // what can be pressed now
    bool _preloaderOrBlurScreen = true, _paused = false;
    RunSlot _sending;
};

} // namespace orvanta
