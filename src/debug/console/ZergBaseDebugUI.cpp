/*
 * Draws a box with details from MapObjectWrapper and, while an object is selected, two buttons
 * that change its level.
 */
#include "debug/console/ZergBaseDebugUI.h"

#include "debug/console/DebugTool.h"
#include "debug/console/GuiGrid.h"
#include "engine/scene/Fields.h"
#include "features/zerg/MapObjectWrapper.h"

namespace orvanta {

static const Registered<ZergBaseDebugUI> registered;

void ZergBaseDebugUI::Init() {
    // The flag is read here and not in OnGui, so a later change of it has no effect until Init
    // runs again.
    GetSceneObject().SetActive(DebugTool::BuilderBlackHoleStateChangeTest);
}

void ZergBaseDebugUI::OnGui() {
    const GuiGrid grid(5);
    Gui::Box(grid.Cell(1, 1, 2), MapObjectWrapper::GetDebugInfo());
    if (!MapObjectWrapper::IsSelected()) return;
    if (Gui::Button(grid.Cell(1, 2), "Reset upgrades")) MapObjectWrapper::ResetLevelToFirst();
    if (Gui::Button(grid.Cell(2, 2), "Next upgrade step")) MapObjectWrapper::NextUpgradeStage();
}

} // namespace orvanta
