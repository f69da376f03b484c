#pragma once

#include "core/values/Alignment.h"
#include "engine/base/Maths.h"

namespace orvanta {

// The page opens in the system's browser, or over the game.
enum class ApiOpenType : int32_t { ApplicationOpen = 0, WebView = 1 };

struct OpenUrlArgs {
    std::string Url;
    ApiOpenType OpenType{};
    // Counts in parts of the screen.
    Vector2 WebViewSize{1, 1};
    Alignment WebViewAlignment = Alignment::center;
    bool WebViewIsModal = true;
};

} // namespace orvanta
