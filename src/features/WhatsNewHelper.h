/*
 * Declares an asynchronous initialisation that takes a token for its cancellation.
 */
#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class WhatsNewHelper {
public:
    Task<> Init(CancellationToken token);
};

} // namespace orvanta
