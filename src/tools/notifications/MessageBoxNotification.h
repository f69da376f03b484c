#pragma once

#include "tools/chain/INotification.h"

namespace orvanta {

class AppViews;
class BlurScreenManager;

class MessageBoxNotification : public INotification { // waits until the home base is in view
public:
    struct Data {
        std::string Title, Message;
        std::optional<std::string> ButtonText; // none: "Ok"
        bool Modal = false;
    };
    static void AddNotification(Data data);

    MessageBoxNotification(Data data, AppViews& appViews, BlurScreenManager& blurScreenManager);
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    Ref<ToolBase> HomeTool() const; // none unless the home base shows its own root tool

    Data _data;
    AppViews& _appViews;
    BlurScreenManager& _blurScreenManager;
};

} // namespace orvanta
