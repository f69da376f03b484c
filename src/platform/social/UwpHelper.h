#pragma once

#include "engine/base/Callback.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
namespace orvanta {

class UwpHelper {
public:
    // Title, description, and the buttons "open", "later" and "never"; the answer is an error or the chosen text.
    void AskForReview(std::array<std::string, 5> texts, Callback<void(std::exception_ptr, std::string)> answer);
    void SetAllActionsBeforeExitAppDone(); // the store may end the program now
    void LockArmDevicesBackButton(bool) {} // the devices that needed it are gone
    Event<bool> FullScreenChangedEvent;
    bool FullScreen() const;
    void ToggleFullScreen();

    // The store's own notifications are not available in this build.
    void RegisterForRemotePushes(Callback<void(std::string)>) {} // would tell the channel's address
    void RegisterLocalPush(std::string_view, std::string_view, const DateTime&) {}
    void RemoveAllLocalPushes() {}
}; // services of the Windows Store

} // namespace orvanta
