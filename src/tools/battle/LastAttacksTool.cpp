/*
 * Collects the attacks whose seen flag is still unset, hands them to a modal window and keeps it
 * up until the player closes it. Closing goes through BackHandler, which marks the attacks as seen
 * before the tool ends. A replay sets only the shown flag, so it does not shorten the list.
 */
#include "tools/battle/LastAttacksTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "model/world/LibModel.h"
#include "sync/records/Attack.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/history/UIFormLastAttacks.h"
#include "ui/replay/ReplayHelper.h"

namespace orvanta {

LastAttacksTool::LastAttacksTool(MapView* view) : ToolBase(view) {
    _supportOwnBackHandler = true;
}

void LastAttacksTool::AddAllForms() {
    ShowFormModal<UIFormLastAttacks>([this](UIFormLastAttacks& form) { SetupForm(form); });
}

void LastAttacksTool::SetupForm(UIFormLastAttacks& form) {
    std::vector<Ref<Attack>> unseen;
    for (const Ref<Attack>& attack : Holder::LibModel->Attacks().value_or(std::vector<Ref<Attack>>()))
        if (!attack->seen) unseen.push_back(attack);
    // With nothing unseen the tool ends before it subscribes to anything, and SetLastAttacksSeen
    // is not called.
    if (unseen.empty()) return Destroy(false);
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { BackHandler(); });
    Subscribe(form.ReplayEvent, [](const Ref<Attack>& attack) {
        attack->shown = true;
        ReplayHelper::instance().PlayReplay(attack->ident, /*squadWar=*/false, /*skipAiVersionCheck=*/false);
    });
    form.RefreshScroll(unseen);
}

void LastAttacksTool::BackHandler() {
    Holder::LibModel->SetLastAttacksSeen();
    Destroy(false);
}

Ref<LastAttacksTool> LastAttacksTool::GetTool(MapView* view, const Value&) {
    return FactorySlot<LastAttacksTool>().Create(view);
}

} // namespace orvanta
