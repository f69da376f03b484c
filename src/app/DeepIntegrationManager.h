#pragma once

namespace orvanta {

class DeepIntegrationManager { // the form that leads to the maker's other games
public:
    void ShowDeepIntegrationFormInMaintenanceMode();
    void DestroyFormDeepIntegration();
};

} // namespace orvanta
