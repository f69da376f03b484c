/*
 * Shows a form for another game during maintenance and takes it away again. The stored reference
 * marks the form as open: while it is set, or while the support dialog is open, a further call to
 * show does nothing.
 */
#include "app/managers/DeepIntegrationManager.h"

#include "app/managers/CustomSupportManager.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "features/events/DeepIntegrationHelper.h"
#include "tools/events/DeepIntegrationTool.h"

namespace orvanta {

DeepIntegrationManager::DeepIntegrationManager(Container& container, CustomSupportManager& customSupportManager,
                                               Lazy<DeepIntegrationHelper>& deepIntegrationHelper)
    : _container(container)
    , _customSupportManager(customSupportManager)
    , _deepIntegrationHelper(deepIntegrationHelper) {}

DeepIntegrationManager::~DeepIntegrationManager() = default;

void DeepIntegrationManager::ShowDeepIntegrationFormInMaintenanceMode() {
    if (_customSupportManager.CustomSupportToolIsActive() || _deepIntegrationTool) return;
    const std::string game = _deepIntegrationHelper.Get().GameRecipient();
    const std::string address = "https://" + game + "." + StartSettings::Text("partner_games_domain");
    _deepIntegrationTool = _container.Get<Factory<DeepIntegrationTool, MapView*, std::string, std::string>>().Create(
        nullptr, game, address);
    // Set before SetupTool, so that the setup already finds it.
    _deepIntegrationTool->MaintenanceMode = true;
    _deepIntegrationTool->SetupTool({}).Forget();
}

void DeepIntegrationManager::DestroyFormDeepIntegration() {
    // Only this method empties the reference, so a new form can be shown only after it has been
    // called.
    if (const Ref<DeepIntegrationTool> tool = std::exchange(_deepIntegrationTool, nullptr)) tool->Destroy(false);
}

static const RegisteredService<DeepIntegrationManager> service;

} // namespace orvanta
