/*
 * Runs the quest window: one form with several sheets, where a helper object fills each sheet and
 * the form's events are routed to the helpers or to this tool. SetupForm builds the common helper,
 * then the sheets of the base or of the holiday, and then moves to the requested sheet.
 * _targetLayout is the sheet asked for and _currentLayout the one shown; TryChangeSheet brings
 * them together. Holiday widgets are awaited, so their helpers can appear after SetupForm has
 * returned. Helpers for optional sheets may therefore be null, and the refresh code checks for
 * that.
 */
#include "tools/quests/QuestControlTool.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "features/events/ChristmasHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/pass/GrowthFundHelper.h"
#include "features/quests/TasksHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/DonationActions.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/quests/SantaTreeHelper.h"
#include "tools/quests/TaskListHelpers.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/events/UIGiftsToTheSquadWidget.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/events/UISantaTreeWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/pass/UIGrowthFundDeckWidget.h"
#include "ui/quests/TaskWidgets.h"
#include "ui/quests/UIFormQuestControlManager.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UISelectableItem.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = QuestControlTool;

Ref<Tool> QuestControlTool::Create(MapView* view, Data data) {
    return FactorySlot<Tool>().Create(view, data);
}

QuestControlTool::QuestControlTool(MapView* view, Data data)
    : ToolBase(view)
    , _data(data)
    , _targetLayout(data.LayoutToOpen) {}

QuestControlTool::~QuestControlTool() = default;

// A null tool gives false, because dynamic_cast of a null pointer is null; Destroy relies on this
// when there is no view. Classes derived from either type count as well.
bool QuestControlTool::IsRootWithTasks(const ToolBase* tool) {
    return dynamic_cast<const MainBuilderTool*>(tool) || dynamic_cast<const RuzozBaseTool*>(tool);
}

// The flag goes to Wiring, so one list of events serves both values of it, and a new event needs
// only one line here. The last three events are static members of their widget classes rather than
// of this window's items, so their handlers check what they are given before acting.
void QuestControlTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::LibModel->ModelChangedCallback, &Tool::GrowthPremiumActivated);
    if (View()) wire(View()->ResourcesChanged, &Tool::OnResourcesChangedHandler);
    wire(UIGiftToSquadRewardItem::OnInfoEvent, &Tool::OnGiftToSquadRewardItemInfoEventHandler);
    wire(UIPassRewardItem::OnInfoEvent, &Tool::OnPassRewardItemInfoEventHandler);
    wire(UIPassRewardItem::OnClaimEvent, &Tool::OnPassRewardItemClaimEventHandler);
}

void QuestControlTool::Destroy(bool stopAllJobs) {
    // Once destruction is under way a further call does nothing, so the quest check and the base
    // teardown are not repeated.
    if (IsDestroying()) return;
    _achievementTaskHelper = nullptr;
    // Without a view the root is null, IsRootWithTasks answers false and the quest check is
    // skipped. The root is looked up before ToolBase::Destroy, while this tool still has its view
    // to ask.
    const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr;
    if (IsRootWithTasks(root.get())) Holder::TasksHelper->CheckUnrewardedQuests(root.get());
    ToolBase::Destroy(stopAllJobs);
}

void QuestControlTool::AddAllForms() {
    ShowFormModal<UIFormQuestControlManager>([this](UIFormQuestControlManager& form) { SetupForm(form); });
}

// ---- The form and its sheets

void QuestControlTool::SetupForm(UIFormQuestControlManager& form) {
    const Ref<ToolBase> root = View()->ActiveTool();
    UICommonTaskWidget& tasks = *form.CommonTaskWidget();
    // Made for every kind of root, and before the subscriptions below, because they are handed its
    // bare pointer. Replacing the helper later would leave those handlers pointing at the old
    // object.
    _commonTaskHelper = std::make_unique<CommonTaskHelper>(root, Holder::TasksHelper->Quests(), tasks);
    Subscribe(form.SwitchClicked, &Tool::OnSwitchLayoutClick);
    Subscribe(form.CloseClicked, &Tool::OnCloseClick);
    Subscribe(form.OnSantaTreeStateChangedEvent, &Tool::OnCloseClick);
    const auto ask = [this](const UIAction<>& action, void (CommonTaskHelper::*handler)(const UIEventArgs&)) {
        Subscribe(action, FormHandler(_commonTaskHelper.get(), handler), /*checkExistSubscription=*/true);
    };
    ask(tasks.OptionalStepEvent, &CommonTaskHelper::OptionalStepHandler);
    ask(tasks.ScrollInitializedEvent, &CommonTaskHelper::ScrollInitedHandler);
    ask(tasks.ScrolledToEvent, &CommonTaskHelper::ScrolledToHandler);
    ask(tasks.OfferChallengeEvent, &CommonTaskHelper::OfferChallengeHandler);
    ask(tasks.AchievementEvent, &CommonTaskHelper::AchievementsHandler);
    ask(tasks.GetRewardEvent, &CommonTaskHelper::GetQuestRewardHandler);
    Subscribe(tasks.ShowWayEvent, &Tool::ShowWay);
    Subscribe(tasks.RefreshAvatarEvent, &Tool::RefreshAvatar);
    const bool isOfAHoliday = _data.OpenMode == OpenModes::Christmas;
    // With any other root neither branch runs: the common helper is the only one, and the
    // indicators stay untouched because UpdateUnrewardedIndicator makes the same test of the root.
    if (IsRootWithTasks(root.get()) && isOfAHoliday)
        SetupFormChristmasModeAsync(Handle(&form), ToolCancellationToken()).Forget();
    else if (IsRootWithTasks(root.get()))
        SetupSheetsOfTheBase(form);

    // Has to follow the creation of the base helpers, or Refresh would find none and leave the
    // sheet unfilled. If Achievement is requested while another sheet is current, Refresh fills
    // Achievement, _currentLayout becomes Achievement, and the scroll below acts on that list.
    TryChangeSheet();
    form.UpdateResources();
    ScrollLayoutToTop(_currentLayout);
    for (const LayoutType layout : MembersOf<LayoutType>()) UpdateUnrewardedIndicator(layout);
}

void QuestControlTool::SetupSheetsOfTheBase(UIFormQuestControlManager& form) {
    TasksHelper& tasks = *Holder::TasksHelper;
    const Ref<ToolBase> root = View()->ActiveTool();
    // A form may come without this widget. Then no helper is made, and Refresh and
    // ScrollLayoutToTop pass over the sheet. The growth fund below follows the same rule.
    if (UIAchievementTaskWidget* widget = form.AchievementWidget()) {
        _achievementTaskHelper = New<AchievementTaskHelper>(root, tasks.SocialAchievementQuests(), *widget);
        AchievementTaskHelper* helper = _achievementTaskHelper.get();
        Subscribe(widget->OptionalStepEvent, FormHandler(helper, &AchievementTaskHelper::OptionalStepHandler), true);
        Subscribe(widget->GetRewardEvent, FormHandler(helper, &AchievementTaskHelper::GetQuestRewardHandler), true);
    }
    if (UIGrowthFundDeckWidget* widget = form.GrowthFundWidget()) {
        _growthFundHelper = std::make_unique<GrowthFundHelper>(*root, tasks.GetGrowthFundData(), *widget);
        GrowthFundHelper* helper = _growthFundHelper.get();
        Subscribe(widget->ClaimClickEvent, FormHandler(helper, &GrowthFundHelper::ClaimItem), true);
        Subscribe(widget->FormClickEvent, FormHandler(helper, &GrowthFundHelper::OnFormClick), true);
        Subscribe(widget->ActivateEvent, FormHandler(helper, &GrowthFundHelper::OnActivateClick), true);
    }
    form.SetSwitchButtonActive(LayoutType::Common, true);
    form.SetSwitchButtonActive(LayoutType::Achievement, TasksHelper::IsEarnDeduvaQuestsAvailable());
    // Both conditions are needed, and the config value must be exactly 1: with 0 or 2 the button
    // stays off even if the fund is available.
    form.SetSwitchButtonActive(LayoutType::GrowthFund,
                               TasksHelper::IsGrowthFundAvailable() && ConfigConstants::growth_fund_enabled == 1);
    form.SetSwitchButtonActive(LayoutType::SantaTree, false);
    form.SetSwitchButtonActive(LayoutType::GiftsToTheSquad, false);
}

// Both awaits can outlast the window, so the token is checked after each one before the form or
// this tool is touched again. A missing widget is logged and ends the setup. The helpers are
// created only once both widgets are present, so a missing gifts widget also leaves the tree
// without its helper.
Task<> QuestControlTool::SetupFormChristmasModeAsync(Handle<UIFormQuestControlManager> form, CancellationToken token) {
    const auto isMissing = [](std::string_view widget) {
        zoLog::Error("QuestControlTool", Format("SetupFormChristmasModeAsync -> {0} == null", widget));
    };
    const Handle<UISantaTreeWidget> tree = co_await form->GetSantaTreeWidget();
    if (token.IsCancelled()) co_return;
    if (!tree) co_return isMissing("santaTreeWidget");
    const Handle<UIGiftsToTheSquadWidget> gifts = co_await form->GetGiftsToTheSquadWidget();
    if (token.IsCancelled()) co_return;
    if (!gifts) co_return isMissing("giftsToTheSquadWidget");
    _santaTreeHelper = std::make_unique<SantaTreeHelper>(*this, *tree);
    _giftsToTheSquadHelper = std::make_unique<GiftsToTheSquadHelper>(*gifts);

    Subscribe(form->SantaTreeHelpEvent, &Tool::AskForOrnaments);
    Subscribe(tree->OnDressUpEvent, &Tool::DressUp);
    // The lambda uses the tree helper without a null check, so the helper must be assigned before
    // this subscription.
    Subscribe(tree->OnInfoEvent, [this](RectTransform* button) { _santaTreeHelper->OnInfoEventHandler(button); });
    // Outside the started_available state the common tasks have no button, and the gifts need a
    // squad. For a player with no squad in another state, only the tree button is on.
    const bool isOpen = SpecialEventsHelper::GetCurrentSpecialEventState() == ESpecialEventState::started_available;
    form->SetSwitchButtonActive(LayoutType::Common, isOpen);
    form->SetSwitchButtonActive(LayoutType::Achievement, false);
    form->SetSwitchButtonActive(LayoutType::GrowthFund, false);
    form->SetSwitchButtonActive(LayoutType::SantaTree, true);
    form->SetSwitchButtonActive(LayoutType::GiftsToTheSquad, Holder::LibModel->IsInSquad());
    Refresh(_currentLayout); // It may show since before there was anything on it.
}

void QuestControlTool::RefreshAvatar() {
    if (_commonTaskHelper)
        _commonTaskHelper->RefreshAvatar(_data.OpenMode == OpenModes::Christmas ? AvatarType::Duru
                                                                                : AvatarType::Engineer);
}

// The click is ignored, and the window stays open, unless the root is a MainBuilderTool, the
// arguments carry a quest number and no reward has just been claimed. The root and the number are
// both read before Destroy, since the way is shown only after this tool has begun to close.
void QuestControlTool::ShowWay(const UIEventArgs& args) {
    int32_t quest = 0;
    const auto home = As<MainBuilderTool>(View()->ActiveTool());
    if (!home || !UIEventArgsWithObj::GetParamInt(args, quest) || _commonTaskHelper->HasJustClaimed()) return;
    Destroy(/*stopAllJobs=*/false);
    home->ShowWayTo(quest);
}

void QuestControlTool::OnSwitchLayoutClick(const UIEventArgs& args) {
    int32_t layout = 0;
    if (!UIEventArgsWithObj::GetParamInt(args, layout)) return;
    _targetLayout = static_cast<LayoutType>(layout);
    TryChangeSheet();
    // Choosing Common while it is already shown makes TryChangeSheet return early, yet the list
    // still goes back to its top. Other sheets get no scroll from here.
    if (_currentLayout == LayoutType::Common) ScrollLayoutToTop(LayoutType::Common);
}

void QuestControlTool::TryChangeSheet() {
    auto* form = GetForm<UIFormQuestControlManager>();
    if (!form || _targetLayout == _currentLayout) return;
    // Must run while _currentLayout still names the old sheet, as that is how leaving Common is
    // recognised.
    if (_currentLayout == LayoutType::Common && _commonTaskHelper) _commonTaskHelper->OnHide();
    form->ChangeSheetTo(_targetLayout);
    // Refresh comes before _currentLayout is updated, and the growth fund depends on it. Going
    // from Common to GrowthFund, Refresh still sees Common and passes smooth as false; a later
    // refresh of the open sheet passes true. Swapping the two lines would make the first fill
    // smooth too.
    Refresh(_targetLayout);
    _currentLayout = _targetLayout;
    form->SetHeaderVisualType(_currentLayout == LayoutType::SantaTree
                                  ? UIFormQuestControlManager::HeaderVisualTypes::Wide
                                  : UIFormQuestControlManager::HeaderVisualTypes::Thin);
}

// May be called for a sheet that is hidden or has no helper yet: the content is then left alone
// where there is no helper, but the indicator is still updated.
void QuestControlTool::Refresh(LayoutType type) {
    if (type == LayoutType::Common && _commonTaskHelper) _commonTaskHelper->Refresh();
    if (type == LayoutType::Achievement && _achievementTaskHelper) _achievementTaskHelper->Refresh();
    if (type == LayoutType::GrowthFund && _growthFundHelper)
        _growthFundHelper->Refresh(/*smooth=*/_currentLayout == LayoutType::GrowthFund);
    if (type == LayoutType::SantaTree) RefreshSantaTree(/*forceReInitScroll=*/true);
    if (type == LayoutType::GiftsToTheSquad && _giftsToTheSquadHelper) _giftsToTheSquadHelper->Refresh();
    UpdateUnrewardedIndicator(type);
}

void QuestControlTool::ScrollLayoutToTop(LayoutType type) {
    if (type == LayoutType::Achievement && _achievementTaskHelper) _achievementTaskHelper->ScrollListToTop();
    if (type == LayoutType::Common && _commonTaskHelper) _commonTaskHelper->ScrollListToTop();
}

int32_t QuestControlTool::UnrewardedCount(LayoutType layout) const {
    const TasksHelper& tasks = *Holder::TasksHelper;
    switch (layout) {
    case LayoutType::Common:
        // The getters do not follow the layout names. Common takes the achievement count, while
        // Achievement takes the social count, in line with the SocialAchievementQuests its helper
        // was built from.
        return tasks.GetUnrewardedAchievementCount();
    case LayoutType::Achievement:
        return tasks.GetUnrewardedSocialCount();
    case LayoutType::GrowthFund:
        return tasks.GetUnrewardedGrowthFundCount();
    case LayoutType::SantaTree:
    case LayoutType::GiftsToTheSquad:
        // Both holiday sheets share one number, so 3 new events put 3 on each of their indicators.
        return ChristmasHelper::GetNewEventsCount();
    default:
        return 0;
    }
}

void QuestControlTool::UpdateUnrewardedIndicator(LayoutType layout) {
    auto* form = GetForm<UIFormQuestControlManager>();
    if (!form || !View() || !IsRootWithTasks(View()->ActiveTool().get())) return;
    form->SetWaitingIndicator(layout, UnrewardedCount(layout));
    form->UpdateResources();
}

// ---- Gifts of the holiday

void QuestControlTool::RefreshSantaTree(bool forceReInitScroll) {
    auto* form = GetForm<UIFormQuestControlManager>();
    const bool isOver = SpecialEventsHelper::GetCurrentSpecialEventObjectId() == 0; // The window is about to close.
    // Covers the time before the holiday widgets have loaded, when resource changes can already
    // arrive, as well as the time after the event object is gone.
    if (!form || !_santaTreeHelper || isOver) return;
    _santaTreeHelper->Refresh(forceReInitScroll);
    form->RefreshSantaTreeHelpButton();
    form->SetupSantaTreeTillCounter();
    form->RefreshNextRewardOrnamentProgress(_santaTreeHelper->GetNextOrMaxAvailableDataItem());
}

void QuestControlTool::OnResourcesChangedHandler() {
    GetUIForm<UIFormQuestControlManager>(&UIFormQuestControlManager::UpdateResources);
    // Any resource change lands here, so the tree is redrawn only while its sheet is shown.
    // TryChangeSheet refreshes it anyway when the player moves to it.
    if (_currentLayout == LayoutType::SantaTree) RefreshSantaTree(/*forceReInitScroll=*/false);
}

void QuestControlTool::DressUp() {
    // The reply can come after the window has closed, so the callback holds a Handle instead of
    // this, and also stops if the tool is still there but being destroyed.
    UpgradeSpecialEventObject([self = Handle(this)](const Value&) {
        if (!self || self->IsDestroying() || !self->_santaTreeHelper) return;
        self->_santaTreeHelper->PlayDressUpAnimation();
        self->RefreshSantaTree(/*forceReInitScroll=*/false);
        self->_santaTreeHelper->RefreshScrollItems();
    });
}

void QuestControlTool::AskForOrnaments() { // The squad may help.
    // Each step depends on the one before it: the success message appears only if the request was
    // available and the action was executed. Requests are processed before the form redraws its
    // items, so the redraw comes after the changes have been applied.
    if (!SpecialEventsHelper::CheckDonateRequestAvailability(/*showError=*/true)) return;
    if (!ExecuteAction(New<SpecialEventResourceRequestAction>(), /*showMessage=*/true)) return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    GetUIForm<UIFormQuestControlManager>(&UIFormQuestControlManager::RefreshItemsAfterOrnamentRequest);
    ShowMessage(GlobalConstants::FormSquadControlConstants::SpecialEventRequestWasSent, MessageDetailsType::Normal);
}

void QuestControlTool::OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender) {
    // In the ordinary mode, or before the holiday widgets have loaded, there is no tree helper and
    // the claim is ignored here.
    if (_santaTreeHelper) _santaTreeHelper->OnPassRewardItemClaimEventHandler(sender);
}

void QuestControlTool::OnPassRewardItemInfoEventHandler(UIPassRewardItem& sender) {
    if (sender.Data && sender.Item->InfoButton)
        OpenPassRewardInfo(*sender.Data->Reward, *sender.Item->InfoButton, /*pivot=*/0.5f, /*preferredWidth=*/-1);
}

void QuestControlTool::OnGiftToSquadRewardItemInfoEventHandler(Ref<PassRewardData> data, UISelectableItem* sender) {
    if (sender) OpenPassRewardInfo(*data, *sender, /*pivot=*/0.8f, /*preferredWidth=*/500);
}

// The reward type picks one of three outcomes. A cards_chest opens a child tool and uses count as
// the pack code, not as an amount, so a count of 12 opens pack 12. The types in the explained list
// get a text popup beside the target. Any other type does nothing.
void QuestControlTool::OpenPassRewardInfo(const PassRewardData& reward, UISelectableItem& target, float pivot,
                                          float preferredWidth) {
    using Type = PassRewardType;
    constexpr std::array explained{Type::dark_matter, Type::card_full, Type::rarity};
    if (reward.type == Type::cards_chest)
        AddChildTool(PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::InfoFragments,
                                                   .PackCode = reward.count,
                                                   .InfoText = L10N::GetLocalizedOrInputValue("cf_rest_points_label")}))
            .Forget();
    else if (std::ranges::count(explained, reward.type) > 0)
        ShowInfoPopup(target.rectTransform(), PassRewardDataItem().GetDescriptionText(reward.type, reward.count, {}),
                      pivot, preferredWidth);
}

void QuestControlTool::ShowInfoPopup(RectTransform& place, std::string text, float pivot, float preferredWidth) {
    auto* form = GetForm<UIFormQuestControlManager>();
    if (!form) return;
    // A call made while a popup is up only hides it, even if it was meant for another item. If the
    // popup of one item is still showing, a tap on a second item closes it, and the next tap opens
    // the second one's text.
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    const auto setUp = [preferredWidth](UIPopupInfoTextWidget& info) { info.SetPreferredWidth(preferredWidth); };
    form->ShowInfoPopup(std::move(text), place, pivot, UIFormQuestControlManager::ArrowPosition::top, setUp);
}

void QuestControlTool::GrowthPremiumActivated(const Changes& changes) {
    const auto change = changes.FindChange(WorldSections::User, "growth_fund");
    // Only the change named enabled matters; other changes to the fund are passed over. The
    // refresh does not wait for the fund sheet to be open, and it updates the indicator even if
    // the form had no fund widget.
    if (change && change->Name == "enabled") Refresh(LayoutType::GrowthFund);
}

} // namespace orvanta
