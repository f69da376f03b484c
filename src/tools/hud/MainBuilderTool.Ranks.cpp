#include "tools/hud/MainBuilderTool.h"
#include "core/services/StaticDependenciesHolder.h"
#include "tools/chain/ToolForms.h"
#include "tools/leaderboards/TopTool.h"

namespace orvanta {

void MainBuilderTool::OnRanks() {
    if (OpenLoginCheck()) Open(TopTool::Create(View(), UIFormTop::SheetType::TopSquads));
}

} // namespace orvanta
