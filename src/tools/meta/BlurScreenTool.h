#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class BlurScreenTool : public ToolBase { // the cover while the game waits for the server
public:
    Task<> ShowBlurScreen();
    void SetText(std::string_view text);
    void HideText();
    void ShowButton(); // back home
    void HideButton();
    void Hide3DModel();
    void Disable3DRenderer();
    bool AnyInteractiveUIElementsIsActive() const;
};

} // namespace orvanta
