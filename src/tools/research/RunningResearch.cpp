/*
 * Tells which unit a building is upgrading, what finishing it now costs and how far it is, and
 * carries out finishing with an item and cancelling. The laboratory and the evolution chamber both
 * rely on it. The answers are read from the model at each call and nothing is kept here, so
 * callers ask again at each tick.
 */
#include "tools/research/RunningResearch.h"

#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/army/AllUnits.h"
#include "features/inventory/InventoryHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/commands/ProductionActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace objects;
using GlobalConstants::DialogStrings;

RunningResearch::Subject RunningResearch::SubjectOf(int32_t laboratoryId) {
    // The model stores just the class under the building's id; the code follows from the unit's
    // current level.
    const int32_t classId = Holder::LibModel->Get(WorldSections::Map, IntKey(laboratoryId), "upgrade_class");
    return {classId, AllUnits::CurrentCode(classId)};
}

UnitUpgradingInfo RunningResearch::InfoOf(const MapObject& laboratory) {
    // The price comes from the finishing command itself, so the shown cost and the command cannot
    // drift apart.
    UnitUpgradingInfo info{
        .Cost = New<CostValueType>(TriedOn<FinishProductionNow>(laboratory)->SpiceNeeded(), ResourceType::spice)};
    // The text carries the end time and not the seconds left: an At of 5000 gives "#@5000##". If
    // the end has passed, the field keeps its default.
    if (laboratory.At() > ServerTimeSec()) info.TimeUpgradeIn = Format("#@{0}##", laboratory.At());
    info.Progress = ProgressOf(laboratory);
    return info;
}

float RunningResearch::ProgressOf(const MapObject& laboratory) {
    const int32_t code = SubjectOf(laboratory.ObjectId()).Code, left = laboratory.At() - ServerTimeSec(),
                  whole = IntIn(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), "UpgradeTime");
    // With an UpgradeTime of 600 and 150 seconds left this is 1 - 150 / 600 = 0.75. A time that is
    // up counts as done, and so does an unknown whole, which would otherwise divide by zero.
    return left > 0 && whole != 0 ? 1 - float(left) / float(whole) : 1;
}

void RunningResearch::FinishWithItem(ToolBase& tool, MapObject& laboratory, Callback<void()> finished) {
    const auto onYes = [&tool, finished](const Ref<ActionBase>& action) {
        if (tool.ExecuteAction(action, /*showMessage=*/true)) finished();
    };
    // The player may answer after the tool is gone. Owned ties the callback to the tool, which
    // onYes holds by plain reference.
    InventoryHelper::CreateInventoryActionWithPromptDialog(
        tool, InventoryHelper::GetInventoryItem(InventoryAction::finish_unit_upgrade), &laboratory,
        Owned(&tool, onYes));
}

static std::string NameOfUnit(const Dictionary* unit) {
    if (!unit) return {};
    const std::string name = L10N::GetLocalizedL10NInfo(Format("unit_{0}", IntIn(unit, "class_id")));
    // Units without a translation fall back to the name in their config.
    return name.empty() ? TextIn(unit, "Name") : name;
}

void RunningResearch::Cancel(ToolBase& tool, MapObject& laboratory, Callback<void()> cancelled) {
    const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(SubjectOf(laboratory.ObjectId()).Code);
    const std::string warning = FormatOrAsIs(DialogStrings::CancelUpgradeWarningFormat, NameOfUnit(unit));
    // Text and icon are captured by value because the box may be set up after this function has
    // returned.
    const auto setUp = [warning, icon = SkinsHelper::GetCardIconId(IntIn(unit, "class_id"))](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNoClose, DialogStrings::CancelUpgradeQuestion, warning);
        box.ShowSubject(icon);
        box.MarkYesAsDestructive();
    };
    const auto onYes = [&tool, lab = Ref(&laboratory), cancelled](const UIEventArgs&) {
        // The command is made when the player says yes, so it works on the laboratory as it is
        // then. If it fails, nothing is sent and the caller hears nothing.
        if (!tool.ExecuteAction(CommandOn<CancelUpgradeUnitAction>(*lab), /*showMessage=*/true)) return;
        tool.View()->SendActions(/*notifyNow=*/true);
        cancelled();
    };
    tool.AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = Owned(&tool, onYes)}).Forget();
}

} // namespace orvanta
