#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class PreloaderTool : public ToolBase { // the loading screen
public:
    bool isDestroying = false;
    void Reset();
    void ShowPreloader();
    void ShowSupportButton();
    void ShowCancelButton();
    void HideCancelButton();
    void SetPause(bool pause);
    void ReloadData();
    bool AnyInteractiveUIElementsIsActive() const;
    Task<> LoadLocaleFont();
};

} // namespace orvanta
