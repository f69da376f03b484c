/*
 * Fills a modal form with a squad and the data of its levels, and leads on to that squad's details
 * if there is a squad.
 */
#include "tools/squad/SquadLevelsTool.h"

#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "ui/squad/UIFormSquadLevelPerksInfo.h"

namespace orvanta {

SquadLevelsTool::SquadLevelsTool(MapView* view, Ref<SquadInfo> squad) : ToolBase(view), _squad(std::move(squad)) {}

SquadLevelsTool::~SquadLevelsTool() = default;

void SquadLevelsTool::AddAllForms() {
    using Form = UIFormSquadLevelPerksInfo;
    ShowFormModal<Form>([this](Form& form) {
        Subscribe(form.OnCloseCallback, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        Subscribe(form.OnSquadInfoCallback, [this](const UIEventArgs&) {
            // An earlier child goes first, so a second click does not stack two windows.
            RemoveChildTool(false);
            if (_squad) AddSquadInfoTool(_squad);
        });
        form.UpdateForm(_squad, SquadLevelsHelper::GetSquadLevelsData(_squad.get()));
    });
}

} // namespace orvanta
