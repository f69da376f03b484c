#pragma once

#include "engine/base/Task.h"

namespace orvanta {

struct OpenUrlArgs;

class WebViewHelper { // web pages inside the game
public:
    Task<> OpenUrlAsync(OpenUrlArgs args);
};

} // namespace orvanta
