#pragma once

#include "engine/base/Callback.h"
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
}; // services of the Windows Store

} // namespace orvanta
