#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CustomSupportManager;
class DeepIntegrationHelper;
class DeepIntegrationTool;

class DeepIntegrationManager { // offers the maker's other game while the server is being maintained
public:
    DeepIntegrationManager(Container& container, CustomSupportManager& customSupportManager,
                           Lazy<DeepIntegrationHelper>& deepIntegrationHelper);
    ~DeepIntegrationManager();
    void ShowDeepIntegrationFormInMaintenanceMode(); // not over a support dialog
    void DestroyFormDeepIntegration();

private:
    Container& _container;
    CustomSupportManager& _customSupportManager;
    Lazy<DeepIntegrationHelper>& _deepIntegrationHelper;
    Ref<DeepIntegrationTool> _deepIntegrationTool;
};

} // namespace orvanta
