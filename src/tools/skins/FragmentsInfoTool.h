#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FragmentsInfoDataViewModel;
class MapView;
class NucleotidsInfoViewModel;

class FragmentsInfoTool : public ToolBase { // explains how fragments are got, and leads to the shop and the squad
public:
    struct ToolParams {
        bool IsWatchingProfile = false;
        Callback<void()> CompletedCallback;
    };

    static Ref<FragmentsInfoTool> Create(MapView* view, ToolParams parameters);
    FragmentsInfoTool(MapView* view, ToolParams parameters);
    ~FragmentsInfoTool() override;

    void OpenFormSquadControl(bool addChildToActiveTool);
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void OnGetClicked();
    void OnTradeClicked();
    void Close() { Destroy(false); }

    ToolParams _parameters;
    const Ref<FragmentsInfoDataViewModel> _viewModel;
};

class NucleotidsInfoTool : public ToolBase { // explains the hive's nucleotides
public:
    explicit NucleotidsInfoTool(MapView* view);
    ~NucleotidsInfoTool() override;

protected:
    void AddAllForms() override;

private:
    void RefreshViewModel();
    void Close() { Destroy(false); }

    const Ref<NucleotidsInfoViewModel> _viewModel;
};

} // namespace orvanta
