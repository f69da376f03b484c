/*
 * Fills two sheets of an event, one with the levels of the tree and one with the gifts to the
 * squad. Refresh rebuilds the list of levels, and RefreshScrollItems later updates that same list
 * in place, so it builds on an earlier Refresh. A claim goes from the cell to SpecialEventsHelper,
 * whose callback processes the requests and then refreshes the cells. The widgets are held by
 * handles, since they can go before their helper does.
 */
#include "tools/quests/SantaTreeHelper.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "sync/queue/ActionBase.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/events/UIGiftsToTheSquadWidget.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/events/UISantaTreeWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Events = SpecialEventsHelper;

SantaTreeHelper::SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget)
    : _parentTool(parentTool)
    , _widget(&widget) {}

Ref<ChristmasTree> SantaTreeHelper::Tree() const {
    const Ref<ChristmasTree> tree = _parentTool.View() ? _parentTool.View()->ChristmasTreeMapObject : nullptr;
    if (!tree) zoLog::Error("SantaTreeHelper", "Refresh -> _parentTool.GetToolView()?.ChristmasTreeMapObject is null");
    return tree;
}

void SantaTreeHelper::Refresh(bool forceReInitScroll) {
    // Without a widget the tree isn't asked for, so a closed sheet logs no error about a missing
    // one.
    const Ref<ChristmasTree> tree = _widget ? Tree() : nullptr;
    if (!tree) return;
    _widget->RefreshIcon(tree);
    RefreshDressUpButtonAndOrnamentsCounter(*tree);
    _scrollDataItems = ChristmasHelper::GetSantaTreeItemsData();
    _widget->RefreshScroll(_scrollDataItems, forceReInitScroll);
}

void SantaTreeHelper::RefreshDressUpButtonAndOrnamentsCounter(const ChristmasTree& tree) {
    const bool isMaxed = tree.GetLevel() == tree.GetMaxLevel();
    const bool isOpen = Events::GetCurrentSpecialEventState() == ESpecialEventState::started_available;
    const auto cost = Events::GetCurrentSpecialEventObjectNextBuildCostValueType();
    _widget->SetupLevelText(tree.GetLevel(), tree.GetMaxLevel());
    // The button is gray at the top level and whenever the event isn't in started_available. A
    // tree at level 3 of 5 in a running event is neither maxed nor gray.
    _widget->SetupDressUpButtonText(*cost, isMaxed, /*isGrayScaled=*/isMaxed || !isOpen);
    // The amount held takes its type from the next cost, so that counter and button speak of the
    // same resource.
    _widget->SetupOrnamentsCounter(CostValueType(Events::GetSpecialEventResourcesCount(), cost->Type));
}

const SpecialEventItemData* SantaTreeHelper::GetNextOrMaxAvailableDataItem() const {
    const auto next =
        std::ranges::find_if(_scrollDataItems, [](const auto& level) { return level->NextOrMaxAvailable; });
    // The list keeps ownership. Refresh replaces the list, so the pointer mustn't be kept across
    // it.
    return next == _scrollDataItems.end() ? nullptr : next->get();
}

void SantaTreeHelper::RefreshScrollItems() {
    if (!_widget) return;
    ChristmasHelper::RefreshSpecialEventItemDataItemsByLastActualInfo(_scrollDataItems);
    _widget->RefreshScroll();
    _widget->ScrollToFirstCanClaimOrDefaultDataIndex();
}

void SantaTreeHelper::PlayDressUpAnimation() {
    if (_widget) _widget->PlayDressUpAnimation();
}

// The gift flies away when it was given; in any case the cells tell how it stands.
void SantaTreeHelper::OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender) {
    if (!sender.Data) return;
    if (const std::string error = sender.Data->ClaimError(); !error.empty())
        return _parentTool.ShowMessage(error, MessageDetailsType::Critical);
    const Ref<ChristmasTree> tree = Tree();
    if (!tree) return;
    const CancellationToken life = _parentTool.ToolCancellationToken();
    // The callback can come after the cell or the window has gone, so it carries a handle to the
    // one and the token of the other.
    const auto done = [this, life, cell = Handle(&sender)](bool hasSucceeded, const Ref<ActionBase>& claim) {
        // The requests are processed even if the window has closed meanwhile. Applying them may
        // close it as well, so the token is tested after this call and before a member is touched.
        StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
        if (life.IsCancelled()) return;
        if (hasSucceeded && cell)
            OrvantaPassHelper::ControlAnimationsAfterClaim(_parentTool.View(), &_parentTool, cell->Item.Get(), claim,
                                                           {});
        RefreshScrollItems();
    };
    Events::ExecutePassRewardAction(_parentTool, tree->Code(), tree->ObjectId(), done);
}

void SantaTreeHelper::OnInfoEventHandler(RectTransform* button) {
    if (button)
        _parentTool.ShowInfoPopup(*button, GlobalConstants::FormSquadControlConstants::SpecialEventSantaTreeInfo,
                                  /*pivot=*/0.2f, /*preferredWidth=*/600);
}

GiftsToTheSquadHelper::GiftsToTheSquadHelper(UIGiftsToTheSquadWidget& widget) : _widget(&widget) {}

void GiftsToTheSquadHelper::Refresh() {
    if (_widget) _widget->RefreshScroll(ChristmasHelper::GetGiftToSquadDataItems());
}

} // namespace orvanta
