#pragma once

#include "tools/chain/INotification.h"

namespace orvanta {

class AppViews;
class BlurScreenManager;

class MessageBoxNotification : public INotification { // This message box waits until the home base is in view.
public:
    struct Data {
        std::string Title, Message;
        std::optional<std::string> ButtonText; // Without one, the button says "Ok".
        bool Modal = false;
    };
    static void AddNotification(Data data);

    MessageBoxNotification(Data data, AppViews& appViews, BlurScreenManager& blurScreenManager);
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    Ref<ToolBase> HomeTool() const; // It is none unless the home base shows its own root tool.

    Data _data;
    AppViews& _appViews;
    BlurScreenManager& _blurScreenManager;
};

} // namespace orvanta
