#include "tools/quests/SantaTreeHelper.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SantaTreeConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/events/UIGiftsToTheSquadWidget.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/events/UISantaTreeWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Helper = SantaTreeHelper;
using Events = SpecialEventsHelper;
using Texts = GlobalConstants::SantaTreeConstants;

Helper::SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget)
    : _parentTool(parentTool)
    , _widget(&widget) {}

Ref<ChristmasTree> Helper::Tree() const {
    const Ref<ChristmasTree> tree = _parentTool.View() ? _parentTool.View()->ChristmasTreeMapObject : nullptr;
    if (!tree) zoLog::Error("SantaTreeHelper", "Refresh -> _parentTool.GetToolView()?.ChristmasTreeMapObject is null");
    return tree;
}

void Helper::Refresh(bool forceReInitScroll) {
    const Ref<ChristmasTree> tree = _widget ? Tree() : nullptr;
    if (!tree) return;
    _widget->RefreshIcon(tree);
    RefreshNumbers(*tree);
    _widget->RefreshScroll(ChristmasHelper::GetSantaTreeItemsData(), forceReInitScroll);
}

void Helper::RefreshNumbers(const ChristmasTree& tree) {
    const bool isMaxed = tree.GetLevel() == tree.GetMaxLevel();
    const std::string maxed = GlobalConstants::DialogStrings::Maxed;
    const auto cost = Events::GetCurrentSpecialEventObjectNextBuildCostValueType();
    const int32_t have = Events::GetSpecialEventResourcesCount();
    const bool isOpen = Events::GetCurrentSpecialEventState() == ESpecialEventState::started_available;
    const int32_t nextRequest = Events::NextDonateRequest();
    const bool mustWait = isOpen && nextRequest > StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    const auto digits = [](int32_t count) { return TextHelper::ToDigitNumber(count, /*smallSpaceSeparator=*/true); };
    const std::string price = cost->GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true,
                                                   /*showPlus=*/false);
    _widget->Refresh(
        {.Level = FormatOrAsIs(Texts::LevelLabel.Text(), Format("{0}/{1}", tree.GetLevel(), tree.GetMaxLevel())),
         .Ornaments = CostValueType(have, cost->Type).GetCostWithTag(false, /*iconFromRight=*/true, false),
         .NextLevel = isMaxed ? maxed : Format("{0}/{1}", digits(have), digits(cost->Value)),
         .Till = Events::GetSpecialEventTillCounter(),
         .Price = isMaxed ? maxed : std::string(Texts::DressUp) + " " + price,
         .Help = mustWait ? Format("#@{0}##", nextRequest) : std::string(Texts::HelpButton),
         .NextProgress = isMaxed || cost->Value <= 0 ? 1 : std::min(float(have) / float(cost->Value), 1.f),
         .CanDressUp = !isMaxed && isOpen,
         .CanAsk = Events::CheckDonateRequestAvailability(/*showError=*/false)});
}

void Helper::RefreshScrollItems() {
    if (!_widget) return;
    _widget->RefreshScroll(ChristmasHelper::GetSantaTreeItemsData(), /*forceReinit=*/false);
    _widget->ScrollToFirstCanClaimOrDefaultDataIndex();
}

void Helper::OnDressUp(const UIEventArgs&) {
    const CancellationToken life = _parentTool.ToolCancellationToken();
    _parentTool.UpgradeSpecialEventObject([this, life](const Value&) {
        if (life.IsCancelled()) return;
        Refresh(/*forceReInitScroll=*/false);
        RefreshScrollItems();
        if (_widget) _widget->PlayDressUpAnimation();
    });
}

// The gift flies away when it was given; in any case the cells tell how it stands.
void Helper::OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender) {
    if (!sender.Data) return;
    if (const std::string error = sender.Data->ClaimError(); !error.empty())
        return _parentTool.ShowMessage(error, MessageDetailsType::Critical);
    const Ref<ChristmasTree> tree = Tree();
    if (!tree) return;
    const CancellationToken life = _parentTool.ToolCancellationToken();
    const auto done = [this, life, cell = Handle(&sender)](bool hasSucceeded, const Ref<ActionBase>& claim) {
        StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
        if (life.IsCancelled()) return;
        if (hasSucceeded && cell)
            OrvantaPassHelper::ControlAnimationsAfterClaim(_parentTool.View(), &_parentTool, cell->Item.Get(), claim,
                                                           {});
        RefreshScrollItems();
    };
    Events::ExecutePassRewardAction(_parentTool, tree->Code(), tree->ObjectId(), done);
}

void Helper::OnInfoEventHandler(RectTransform* button) {
    if (button)
        _parentTool.ShowInfoPopup(*button, GlobalConstants::FormSquadControlConstants::SpecialEventSantaTreeInfo,
                                  /*pivot=*/0.2f, /*preferredWidth=*/600);
}

GiftsToTheSquadHelper::GiftsToTheSquadHelper(UIGiftsToTheSquadWidget& widget) : _widget(&widget) {}

void GiftsToTheSquadHelper::Refresh() {
    if (_widget) _widget->RefreshScroll(ChristmasHelper::GetGiftToSquadDataItems());
}

} // namespace orvanta
