#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSearchOpponent;

// While the server looks for an enemy squad, it counts down to the next attempt. The commander can give up.
class SquadWarSearchingTool : public ToolBase {
public:
    using ToolBase::ToolBase;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void SquadWarStateChangedHandler() override;
    static float SecondsIntoPeriod(int32_t now, int32_t lastRun, int32_t period);

private:
    void Listen(bool listen) override;
    void AddAllForms() override;
    void SetupFormSearchOpponent(UIFormSearchOpponent& form);
    void SquadInfoLoaded();
    void Refresh();
    void CancelSearchHandler();
    void OnServerError();
    void PausedHandler(bool paused);
};

} // namespace orvanta
