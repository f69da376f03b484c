#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CustomSupportManager;
class DeepIntegrationHelper;
class DeepIntegrationTool;

// Offers the maker's other game while the server is being maintained.
class DeepIntegrationManager {
public:
    DeepIntegrationManager(Container& container, CustomSupportManager& customSupportManager,
                           Lazy<DeepIntegrationHelper>& deepIntegrationHelper);
    ~DeepIntegrationManager();
    // It does not open over a support dialog.
    void ShowDeepIntegrationFormInMaintenanceMode();
    void DestroyFormDeepIntegration();

private:
    Container& _container;
    CustomSupportManager& _customSupportManager;
    Lazy<DeepIntegrationHelper>& _deepIntegrationHelper;
    Ref<DeepIntegrationTool> _deepIntegrationTool;
};

} // namespace orvanta
