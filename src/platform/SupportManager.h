#pragma once

#include "engine/base/Task.h"
namespace orvanta {

class SupportManager {
public:
    // With a dialog first, unless told otherwise; the form stands on the canvas of that name.
    Task<> ComposeSupportMessage(bool withoutDialog, std::string canvasName);
}; // sends support requests

} // namespace orvanta
