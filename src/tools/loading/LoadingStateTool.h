#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LoadingProgressState;
class LoadingStateViewModel;

// Shows how far loading has come in a small window, and tells its creator of the end. The creator destroys it.
class LoadingStateTool : public ToolBase {
public:
    LoadingStateTool(Callback<void()> onProgressStateFinishCallback, LoadingProgressState& loadingState);
    ~LoadingStateTool() override;
    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;

private:
    void OnStatusChanged(const std::string& status);
    void OnFinish();

    Callback<void()> _onProgressStateFinishCallback;
    LoadingProgressState& _loadingState;
    Ref<LoadingStateViewModel> _loadingStateViewModel;
};

} // namespace orvanta
