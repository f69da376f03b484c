#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FormHallOfFameViewModel;
struct HallOfFameSquadInfo;

class HallOfFameTool : public ToolBase { // shows the winners of the squads' tournament
public:
    explicit HallOfFameTool(MapView* view);
    ~HallOfFameTool() override;
    static Ref<HallOfFameTool> Create(MapView* view);

private:
    void AddAllForms() override;
    void Initialize() override;
    Task<> RefreshTournamentSquadsTop();
    void FillHallOfFameSquads();
    void OnSquadInfoEventHandler(const HallOfFameSquadInfo& squad);

    Ref<FormHallOfFameViewModel> _viewModel;
};

} // namespace orvanta
