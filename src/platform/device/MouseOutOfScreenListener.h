#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class MouseOutOfScreenListener {
public:
    Task<> StartListen(); // web pages only
};

} // namespace orvanta
