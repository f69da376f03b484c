/*
 * Shows the TV form as a modal window and hands its widget to a TvSheet, which does the work;
 * Destroy also calls ResetNewAttacks on the TV helper.
 */
#include "tools/replay/TVTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/replay/TvHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/replay/TvSheet.h"
#include "ui/replay/UIFormTV.h"
#include "ui/replay/UIOrvantaTVWidget.h"

namespace orvanta {

TVTool::TVTool(MapView* view) : ToolBase(view) {}
TVTool::~TVTool() = default;

void TVTool::AddAllForms() {
    ShowFormModal<UIFormTV>([this](UIFormTV& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(false); });
        // The sheet keeps a reference to this tool, so the tool owns it.
        _sheet = std::make_unique<TvSheet>(*this, *form.OrvantaTVWidget);
        _sheet->Open();
    });
}

void TVTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    StaticDependenciesHolder::TVHelper->ResetNewAttacks();
}

} // namespace orvanta
