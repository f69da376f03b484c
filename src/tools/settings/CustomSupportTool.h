#pragma once

#include "app/managers/CustomSupportManager.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormCustomSupport;

// Asks for an address and what is wrong, and sends both with the prepared message. It has no map: the player may
// need it before one is loaded.
class CustomSupportTool : public ToolBase {
public:
    using SupportMessage = CustomSupportManager::SupportMessage;

    CustomSupportTool(CustomSupportManager& manager, SupportMessage supportMessage, std::string canvasName, bool modal,
                      Callback<void()> destroyedCallback);
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void SetupFormMessageInputYesNo(UIFormCustomSupport& form);
    void OnYesSendDataHandler(const UIEventArgs& args);
    void SendClicked(); // tells what lacks while the button is grey
    void OnCancelSendDataHandler() { Destroy(false); }

    CustomSupportManager& _manager;
    SupportMessage _supportMessage;
    std::string _canvasName;
    bool _modal;
    Callback<void()> _destroyedCallback;
};

} // namespace orvanta
