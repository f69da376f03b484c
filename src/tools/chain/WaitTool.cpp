/*
 * Puts the waiting form on the top canvas as this tool's one form.
 */
#include "tools/chain/WaitTool.h"

#include "tools/chain/ToolForms.h"
#include "ui/hud/UIFormWait.h"

namespace orvanta {

WaitTool::~WaitTool() = default;

void WaitTool::AddAllForms() {
    CreateFormProxy<UIFormWait>()->Show("TopCanvas");
}

} // namespace orvanta
