#pragma once

namespace orvanta {

class BrowserManager {
public:
    void OpenURL(std::string_view url, bool webView); // inside the game, or outside it
};

} // namespace orvanta
