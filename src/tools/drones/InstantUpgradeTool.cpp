/*
 * Shows a running upgrade and offers to finish it for spice, finish it with an inventory item, or
 * cancel it. The work is left to RunningResearch and the production commands, all applied to the
 * building in UpgradeSource. The tool closes from their callbacks and not on the click, so the
 * window stays if the player backs out or the step fails.
 */
#include "tools/drones/InstantUpgradeTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/ui/Image.h"
#include "features/inventory/InventoryHelper.h"
#include "sync/commands/ProductionActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/research/RunningResearch.h"
#include "ui/research/UIFormInstantUpgrade.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = InstantUpgradeTool;

Ref<Tool> InstantUpgradeTool::Create(MapView* view, ToolData data) {
    return FactorySlot<Tool>().Create(view, std::move(data));
}

InstantUpgradeTool::InstantUpgradeTool(MapView* view, ToolData data) : ToolBase(view), _data(std::move(data)) {}

InstantUpgradeTool::~InstantUpgradeTool() = default;

void InstantUpgradeTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // Only a builder view has this timer. On another view the form still opens, but its progress
    // bar isn't updated from here.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::TimerHandler);
}

void InstantUpgradeTool::AddAllForms() {
    ShowFormModal<UIFormInstantUpgrade>([this](UIFormInstantUpgrade& form) { SetupForm(form); });
}

void InstantUpgradeTool::SetupForm(UIFormInstantUpgrade& form) {
    Subscribe(form.CloseClicked, &Tool::Close);
    Subscribe(form.OnSpiceFinishUpgradeEvent, &Tool::FinishForSpice);
    Subscribe(form.OnInventoryFinishUpgradeEvent, &Tool::FinishWithItem);
    Subscribe(form.OnCancelUpgradeEvent, &Tool::Cancel);
    constexpr InventoryAction action = InventoryAction::finish_unit_upgrade;
    InventoryHelper::UnavailabilityReason reason{};
    // The reason is required by the call but not used. The form gets the action if the item can be
    // used and an empty optional if not.
    const bool hasItem =
        !InventoryHelper::IsInventoryActionUnavailable(View(), action, reason, _data.UpgradeSource.get());
    form.Init(_data.UpgradingInfo, _data.ClassId, _data.Level, hasItem ? std::optional(action) : std::nullopt);
}

// The timer may tick while no form is there, hence the test. Progress is worked out anew from the
// building on each tick, so missed ticks add up to no error.
void InstantUpgradeTool::TimerHandler() {
    if (const auto* form = GetForm<UIFormInstantUpgrade>())
        form->Progress->SetFillAmount(RunningResearch::ProgressOf(*_data.UpgradeSource));
}

void InstantUpgradeTool::FinishForSpice() {
    ExecuteFinishProductionNowWithPrompt(CommandOn<FinishProductionNow>(*_data.UpgradeSource),
                                         {.Done = Owned(this, [this](const Value&) { Close(); })});
}

// Unlike the other two ways out, this one sends the waiting actions itself, and does so before it
// closes.
void InstantUpgradeTool::FinishWithItem() {
    RunningResearch::FinishWithItem(*this, *_data.UpgradeSource, Owned(this, [this] {
        View()->SendActions(/*notifyNow=*/true);
        Close();
    }));
}

void InstantUpgradeTool::Cancel() {
    RunningResearch::Cancel(*this, *_data.UpgradeSource, Owned(this, [this] { Close(); }));
}

} // namespace orvanta
