#pragma once

#include "assets/remote/WebUtils.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class DeepIntegrationHelper;
class UIFormDeepIntegration;
struct DeepIntegrationData;

// Shows the goals of a partner's game. During maintenance it has no map, pays nothing, and its end restarts the
// game.
class DeepIntegrationTool : public ToolBase {
public:
    DeepIntegrationTool(MapView* view, std::string gameRecipient, std::string goURL, DeepIntegrationHelper& helper);
    ~DeepIntegrationTool() override;
    static void OpenGame(const IntegrationUrlData& game);
    bool MaintenanceMode = false;

protected:
    void AddAllForms() override;

private:
    void SetupFormDeepIntegration(UIFormDeepIntegration& form);
    void ShowGoals(bool maintenance);
    void GoToTheGameHandler() { OpenGame(_game); }
    void ClaimRewardHandler(const UIEventArgs& args);
    void CloseHandler();

    IntegrationUrlData _game;
    std::unique_ptr<DeepIntegrationData> _data; // none while the partner has not answered
};

} // namespace orvanta
