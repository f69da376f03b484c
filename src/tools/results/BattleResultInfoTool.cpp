#include "tools/results/BattleResultInfoTool.h"

#include "tools/chain/ToolForms.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/results/BattleResultModernViewModel.h"
#include "ui/results/BattleResultViewModel.h"
#include "views/map/MapView.h"

namespace orvanta {

BattleResultInfoTool::BattleResultInfoTool(MapView* view)
    : BattleResultToolBase(view, New<BattleResultModernViewModel>()) {}

void BattleResultInfoTool::AddAllForms() {
    RegisterProxy<UIFormBattleResultModern>([this](UIForm& form) {
        SetupForm(form);
    })->ShowModal(UIFormProxy::ScaleModes::Mobile);
}

} // namespace orvanta
