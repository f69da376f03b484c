/*
 * Shows a modal window for one diplomacy rank fixed at construction: the rank sets the bottom
 * label and the icon, and OK and the close button both end the tool through the same handler.
 */
#include "tools/port/GotNewDipStatusTool.h"

#include "tools/chain/ToolForms.h"
#include "ui/port/UIFormNewDipStatus.h"
#include "views/map/MapView.h"

namespace orvanta {

GotNewDipStatusTool::GotNewDipStatusTool(MapView* view, DiplomacyRanks rank) : ToolBase(view), _rank(rank) {}

GotNewDipStatusTool::~GotNewDipStatusTool() = default;

void GotNewDipStatusTool::AddAllForms() {
    ShowFormModal<UIFormNewDipStatus>([this](UIFormNewDipStatus& form) {
        Subscribe(form.OnCloseClickedEvent, &GotNewDipStatusTool::Close);
        Subscribe(form.OnOkClickedEvent, &GotNewDipStatusTool::Close);
        form.SetBottomLabelText(_rank);
        form.SetIcon(_rank);
    });
}

} // namespace orvanta
