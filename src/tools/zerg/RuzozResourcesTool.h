#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/zerg/UIFormRuzozResources.h"

namespace orvanta {

// The counters of the zerg base and of its ziggurat. The base's view owns it, beside the chain of tools.
class RuzozResourcesTool : public ToolBase {
public:
    explicit RuzozResourcesTool(MapView* view);
    ~RuzozResourcesTool() override;

    bool NucleotidsGlowAnimation = true;
    void RefreshResources();
    void SetResourcesSetValuesMode(RuzozResourcesModel::SetValuesModes mode);

    // In the tutorial's mode one counter changes, and shows it if wanted.
    using Setter = void (RuzozResourcesModel::*)(int32_t, bool);
    void ChangeForTutorial(Setter setter, int32_t value, bool setValue, bool refreshResources);
    void AddSetNucleotidsTutorial(int32_t value, bool setValue, bool refreshResources) {
        ChangeForTutorial(&RuzozResourcesModel::AddSetNucleotidsTutorial, value, setValue, refreshResources);
    }

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void SetupForm(UIFormRuzozResources& form);
    void ShowInfo(std::string_view text, RectTransform* target);
    void OnArmyManagementEventHandler();

    const Ref<RuzozResourcesModel> _data;
    const Ref<RuzozResourcesViewModel> _viewModel;
};

} // namespace orvanta
