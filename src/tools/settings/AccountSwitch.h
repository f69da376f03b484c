#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ToolBase;

class AccountSwitch { // the buttons that connect an account, or disconnect it. True: it was disconnected
public:
    static Task<bool> Facebook(ToolBase& window);
    static Task<bool> Google(ToolBase& window);
    static void AskForFacebookCredentialsAnew(); // the Windows Store would log the same person in again
};

} // namespace orvanta
