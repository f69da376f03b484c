#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squadwar/FormSquadWarResultMVVMViewModel.h"

namespace orvanta {

class UIFormSquadWarResultMVVM;

// How a war has ended. An effect over the whole screen announces a victory or defeat first.
class SquadWarResultsMVVMTool : public ToolBase {
public:
    struct ToolInputData {
        bool ShowSquadWarMapButton = true;
        Ref<orvanta::SquadInfo> SquadInfo; // none: of our last war
    };
    SquadWarResultsMVVMTool(MapView* view, ToolInputData input);
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void SquadWarStateChangedHandler() override;

private:
    void Listen(bool listen) override;
    void AddAllForms() override;
    void InitResultsForm(UIFormSquadWarResultMVVM& form);
    Task<> LoadSquadInfo();
    void SquadInfoLoaded();
    Task<> ShowResultsAsync();
    void ShowResults();
    static FormSquadWarResultMVVMVDataModel CreateDataModel(const SquadInfo& squad);
    void GoToMapHandler();

    const ToolInputData _input;
    const Ref<FormSquadWarResultMVVMViewModel> _formViewModel;
    Ref<SquadInfo> _squadInfo;
};

} // namespace orvanta
