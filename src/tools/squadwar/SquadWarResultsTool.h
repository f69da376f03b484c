#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSquadWarResult;

// How a war of the older kind has ended. Who leads the squad can begin the next one here.
class SquadWarResultsTool : public ToolBase {
public:
    using ToolBase::ToolBase;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void SquadWarStateChangedHandler() override;

private:
    void Listen(bool listen) override;
    void AddAllForms() override;
    void InitResultsForm(UIFormSquadWarResult& form);
    void SquadInfoLoaded();
    void GoToMapHandler();
    void StartWarHandler();
};

} // namespace orvanta
