#pragma once

namespace orvanta {

class BlurScreenManager {
public:
    void SetBlurScreen(std::string_view text, bool showButton, bool isScan);
    void DisableBlurScreen();
    void DisableBlurScreen3DModelAndHideText();
    void Destroy();
    bool IsBlurScreenOrPreloaderNotActive() const; // and has been so for a while
    void Disable3DRenderer();                      // behind an error screen
};

} // namespace orvanta
