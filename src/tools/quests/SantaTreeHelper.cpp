#include "tools/quests/SantaTreeHelper.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/ChristmasTree.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/SantaTreeConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/events/SpecialEventsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/events/UISantaTreeWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "views/map/MapView.h"

namespace orvanta {

using Helper = SantaTreeHelper;
using Events = SpecialEventsHelper;
using Texts = GlobalConstants::SantaTreeConstants;

Helper::SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget)
    : _parentTool(parentTool)
    , _widget(&widget) {}

void Helper::Refresh() {
    const Ref<ChristmasTree> tree = _parentTool.View() ? _parentTool.View()->ChristmasTreeMapObject : nullptr;
    if (!_widget) return;
    if (!tree) return zoLog::Error("SantaTreeHelper", "There is no tree on the base.");
    const bool isMaxed = Events::CurrentSpecialEventObjectIsMaxLevel();
    const auto cost = Events::GetCurrentSpecialEventObjectNextBuildCostValueType();
    const std::string price = cost->GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true,
                                                   /*showPlus=*/false);
    _widget->RefreshIcon(tree);
    const std::string level = Format("{0}/{1}", tree->GetLevel(), tree->GetMaxLevel());
    _widget->Refresh(
        {.Level = FormatOrAsIs(Texts::LevelLabel.Text(), level),
         .Ornaments = CostValueType(Events::GetSpecialEventResourcesCount(), cost->Type)
                          .GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true,
                                          /*showPlus=*/false),
         .Till = Events::GetSpecialEventTillCounter(),
         .Price =
             isMaxed ? std::string(GlobalConstants::DialogStrings::Maxed) : std::string(Texts::DressUp) + " " + price,
         .CanDressUp = !isMaxed && Events::GetCurrentSpecialEventState() == ESpecialEventState::started_available},
        ChristmasHelper::GetSantaTreeItemsData());
    _parentTool.UpdateUnrewardedIndicator(QuestControlTool::LayoutType::SantaTree);
}

void Helper::OnDressUp(const UIEventArgs&) {
    const CancellationToken life = _parentTool.ToolCancellationToken();
    _parentTool.UpgradeSpecialEventObject([this, life](const Value&) {
        if (!life.IsCancelled()) Refresh();
    });
}

void Helper::OnPassRewardItemClaimEventHandler(const UIEventArgs& args) {
    SpecialEventItemData* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    if (const std::string error = item->ClaimError(); !error.empty())
        return _parentTool.ShowMessage(error, MessageDetailsType::Critical);
    const CancellationToken life = _parentTool.ToolCancellationToken();
    Events::ExecutePassRewardAction(_parentTool, Events::GetCurrentSpecialEventObjectCode(),
                                    Events::GetCurrentSpecialEventObjectId(), [this, life](bool) {
                                        StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
                                        if (!life.IsCancelled()) Refresh();
                                    });
}

} // namespace orvanta
