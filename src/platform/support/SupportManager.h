#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SupportManager { // sends support requests
public:
    Task<> ComposeSupportMessage(bool withoutDialog, std::string subject, std::string body, std::string canvasName,
                                 bool isModal, CancellationToken cancellationToken = {});
};

} // namespace orvanta
