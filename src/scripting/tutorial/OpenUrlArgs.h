#pragma once

#include "core/values/Alignment.h"
#include "engine/base/Maths.h"

namespace orvanta {

enum class ApiOpenType : int32_t { ApplicationOpen = 0, WebView = 1 }; // the system's browser, a page over the game

struct OpenUrlArgs {
    std::string Url;
    ApiOpenType OpenType{};
    Vector2 WebViewSize{1, 1}; // in parts of the screen
    Alignment WebViewAlignment = Alignment::center;
    bool WebViewIsModal = true;
};

} // namespace orvanta
