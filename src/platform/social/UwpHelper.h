#pragma once

#include "engine/base/Callback.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
namespace orvanta {

// Services of the Windows Store. Without it, what it would show or ask ends in silence.
class UwpHelper {
public:
    // Title, description, and the buttons "open", "later" and "never"; the answer is an error or the chosen text.
    void AskForReview(const std::array<std::string, 5>&, const Callback<void(std::exception_ptr, std::string)>&) {}
    void SetAllActionsBeforeExitAppDone() { _allActionsBeforeExitAppDone = true; } // the store may end the program now
    void LockArmDevicesBackButton(bool) {} // the devices that needed it are gone
    Event<bool> FullScreenChangedEvent;
    bool FullScreen() const { return _fullScreen; }
    void SetFullScreen(bool value) {
        _fullScreen = value;
        FullScreenChangedEvent(value);
    }
    void ToggleFullScreen() {}

    // The store's own notifications are not available in this build.
    void RegisterForRemotePushes(Callback<void(std::string)>) {} // would tell the channel's address
    void RegisterLocalPush(std::string_view, std::string_view, const DateTime&) {}
    void RemoveAllLocalPushes() {}

private:
    bool _fullScreen = false, _allActionsBeforeExitAppDone = false;
};

} // namespace orvanta
