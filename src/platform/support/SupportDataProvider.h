#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SupportDataProvider { // what a support request carries
public:
    Task<std::string> CreateEncryptedB64Logs(bool withScreenshot);
};

} // namespace orvanta
