#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ToolBase;

// Serves the buttons that connect an account or disconnect it. True means that it was disconnected.
class AccountSwitch {
public:
    static Task<bool> Facebook(ToolBase& window);
    static Task<bool> Google(ToolBase& window);
    // The Windows Store would log the same person in again.
    static void AskForFacebookCredentialsAnew();
};

} // namespace orvanta
