#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormMessageBox;
enum class ButtonsSetup : int32_t;

class ExitTool : public ToolBase { // asks whether the player wants to leave, on top of everything
public:
    // Empty texts stand for the usual question.
    ExitTool(MapView* view, ButtonsSetup buttons, std::string title, std::string message);
    void StayOnTop(); // A loading screen may come while the player thinks, and his taps would still reach the buttons.
    static bool IsAsking() { return bool(_open); }
    Event<bool> DestroySelf; // The answer: true is yes. Who hears it ends the tool.

protected:
    void AddAllForms() override;

private:
    void SetupFormMessageBox(UIFormMessageBox& form);
    void OnYesClicked() { DestroySelf(true); }
    void OnNoClicked() { DestroySelf(false); }

    inline static Handle<ExitTool> _open; // PauseManager shows one at a time
    ButtonsSetup _buttonSetup;
    std::string _title, _message;
};

} // namespace orvanta
