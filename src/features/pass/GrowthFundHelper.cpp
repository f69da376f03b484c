/*
 * Builds the fund's steps from the configuration, reads progress from the world, and drives the
 * sheet that shows and claims the steps. Progress is a single number, rewards_taken, compared with
 * each step's Id, so the Ids must run 1, 2, 3 in the order of claiming. A click passes through
 * ClaimItem, the prompt and the action to AfterClaim, which processes the requests before it
 * touches the widget. Callbacks that use the helper first check a token that its destructor
 * cancels.
 */
#include "features/pass/GrowthFundHelper.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/FormGrowthFundConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/PassActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/quests/QuestControlTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/pass/UIGrowthFundDeckWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Read = DictionaryUtils;
using Texts = GlobalConstants::FormGrowthFundConstants;

// ---- The fund

int32_t GrowthFundHelper::ReceivedRewardsCount() {
    return Holder::LibModel->Get(WorldSections::User, "growth_fund", "rewards_taken");
}

bool GrowthFundHelper::IsFundActive() {
    return Holder::LibModel->Get(WorldSections::User, "growth_fund", "enabled") > 0;
}

bool GrowthFundItemData::IsClaimed() const {
    // With 3 rewards taken, steps 1 to 3 are claimed and step 4 is the next.
    return GrowthFundHelper::ReceivedRewardsCount() >= Id;
}

bool GrowthFundItemData::IsLevelRequired() const {
    return Holder::UserInfo->level >= LevelRequired;
}

bool GrowthFundItemData::IsNextToReward() const {
    return Id == GrowthFundHelper::ReceivedRewardsCount() + 1;
}

bool GrowthFundItemData::IsUnrewarded() const {
    // This ignores the order of claiming: with 1 taken and the level of step 3 reached, steps 2
    // and 3 both count, though only step 2 can be claimed now.
    return IsLevelRequired() && !IsClaimed();
}

Ref<GrowthFundData> GrowthFundHelper::GetGrowthFundData() {
    const Dictionary* steps = Holder::ConfigQueryHelpers->GetGrowthFundConfig();
    if (!steps) return nullptr;
    auto data = New<GrowthFundData>();
    int32_t previous = 0;
    for (const auto& [key, value] : *steps) {
        const Dictionary* step = value.AsDictionary();
        if (!step) continue;
        auto item = New<GrowthFundItemData>();
        item->Id = Read::GetIntOrDefault(step, "code", 0);
        item->LevelRequired = Read::GetIntOrDefault(step, "level_required", 0);
        // Each step begins where the one before it ended, and the first at 0: steps that need 100
        // and 250 span 0 to 100 and 100 to 250. This relies on the configuration listing the steps
        // in ascending order.
        item->ExpRequiredPrevious = previous;
        item->ExpRequired =
            Read::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigLevelsByCode(item->LevelRequired), "exp", 0);
        item->Rewards = FetchRewards(*step);
        previous = item->ExpRequired;
        data->Items.push_back(std::move(item));
    }
    return data;
}

std::vector<GrowthFundReward> GrowthFundHelper::FetchRewards(const Dictionary& step) {
    std::vector<GrowthFundReward> rewards;
    if (const int32_t spice = Read::GetIntOrDefault(&step, "spice_reward", 0); spice > 0)
        rewards.push_back({GrowthFundRewardType::spice, spice});
    const int32_t amount = Read::GetIntOrDefault(&step, "Amount", 0);
    const Value& resource = step["Resource"];
    // The resource may be given as a number or as a name. A number is cast unchecked, so the test
    // with IsDefined below has to drop those outside the enum, such as 7.
    const auto type = resource.AsInt() ? static_cast<GrowthFundRewardType>(*resource.AsInt())
                                       : EnumNamed<GrowthFundRewardType>(resource.ToText());
    if (amount > 0 && type && IsDefined(*type)) rewards.push_back({*type, amount});
    return rewards;
}

std::string_view GrowthFundHelper::GetIconId(GrowthFundRewardType rewardType) {
    switch (rewardType) {
    case GrowthFundRewardType::spice:
        return "ui_icon_ruby_video_reward";
    case GrowthFundRewardType::dark_matter:
        return "ui_icon_dark_matter";
    case GrowthFundRewardType::statue_booster:
        return "ui_bbl_boost_obelisk";
    default:
        return "";
    }
}

std::string GrowthFundHelper::GetGrowthFundCostString() {
    // The price comes from the same kind of action that OnActivateClick buys with, not from a
    // separate setting.
    const auto activation = New<ActivateGrowthFundAction>();
    activation->DryRun();
    return Format("{0} {1} <sprite name=deduva>", Texts::ActivateButton.Text(),
                  TextHelper::ToDigitNumber(activation->SpiceNeeded()));
}

void GrowthFundHelper::ExecuteClaimItemAction(ToolBase& tool,
                                              Callback<void(bool success, Ref<ActionBase> action)> done) {
    const auto action = New<GetNextGrowthFundRewardAction>();
    // The callback holds the action, so it lives until the prompt is answered; the same object is
    // checked, executed and handed to the caller.
    tool.ExecuteClaimResourcesWithPrompt(*action, [action, done] { done(action->ExecuteAction(), action); });
}

// ---- Its sheet

GrowthFundHelper::GrowthFundHelper(ToolBase& parentTool, Ref<GrowthFundData> data, UIGrowthFundDeckWidget& widget)
    : _parentTool(parentTool)
    , _data(std::move(data))
    , _widget(&widget)
    , _life(CancellationSource::Create()) {}

GrowthFundHelper::~GrowthFundHelper() {
    // Callbacks still waiting hold copies of the token and learn from it that this object is gone.
    _life.Cancel();
}

void GrowthFundHelper::Refresh(bool smooth) {
    if (!_widget) return;
    _widget->Refresh(_data);
    const int32_t taken = ReceivedRewardsCount(), steps = _data ? int32_t(_data->Items.size()) : 0;
    // Ids start at 1, so the number taken is also the index of the next step. With 5 steps all
    // taken, 5 is cut to 4, the last one; with no steps, -1 is raised to 0.
    _widget->ScrollTo(std::max(std::min(taken, steps - 1), 0), smooth);
    // The counters get the spice ready to claim, already claimed and in total; a step whose level
    // is not reached adds to the total alone.
    _widget->SetSpiceCounters(GetSpiceCountBy(&GrowthFundItemData::IsUnrewarded),
                              GetSpiceCountBy(&GrowthFundItemData::IsClaimed),
                              GetSpiceCountBy([](const GrowthFundItemData&) { return true; }), smooth);
}

int32_t GrowthFundHelper::GetSpiceCountBy(const std::function<bool(const GrowthFundItemData&)>& predicate) const {
    int32_t sum = 0;
    if (!_data) return sum;
    for (const auto& item : _data->Items) {
        const auto spice = std::ranges::find(item->Rewards, GrowthFundRewardType::spice, &GrowthFundReward::Type);
        if (spice != item->Rewards.end() && predicate(*item)) sum += spice->Value;
    }
    return sum;
}

void GrowthFundHelper::ClaimItem(const UIEventArgs& args) {
    if (IsFundActive())
        ExecuteClaimItemAction(args);
    else
        PointToActivateButton();
}

void GrowthFundHelper::ExecuteClaimItemAction(const UIEventArgs& args) {
    GrowthFundItemData* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    // With 2 taken, only step 3 goes on; a click on any other step just shows the message.
    if (!item->IsNextToReward())
        return Holder::MessagesManager->ShowMessage(Texts::ItemBlockByUnrewardedItems, MessageDetailsType::Critical);
    // The answer may come after the helper is destroyed, so the token is captured by value and
    // tested before any member is used. The Ref keeps the step alive as well.
    const CancellationToken life = _life.Token();
    ExecuteClaimItemAction(_parentTool, [this, life, item = Ref(item)](bool success, const Ref<ActionBase>&) {
        if (!life.IsCancelled()) AfterClaim(*item, success);
    });
}

void GrowthFundHelper::AfterClaim(GrowthFundItemData& item, bool success) {
    // The level is not tested before the action runs; a failure is explained with the level that
    // the step requires.
    if (!success)
        return Holder::MessagesManager->ShowMessage(
            FormatOrAsIs(Texts::ItemBlockByLevelInfo.Text(), item.LevelRequired), MessageDetailsType::Critical);
    // Taken before the requests are processed, because _life itself may be gone afterwards.
    const CancellationToken life = _life.Token();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); // This may close the window.
    // The token must be tested first, since _widget is a member of an object that may no longer
    // exist.
    if (life.IsCancelled() || !_widget) return;
    // The callback holds a handle to the tool instead of this, and looks the window up only when
    // it runs.
    _widget->Claim(item, [tool = Handle<ToolBase>(&_parentTool)] {
        if (auto* window = tool ? tool->FindToolInHierarchy<QuestControlTool>() : nullptr)
            window->Refresh(QuestControlTool::LayoutType::GrowthFund);
    });
}

void GrowthFundHelper::PointToActivateButton() {
    if (!_widget || !_parentTool.View()) return;
    const auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::FORMS_DATA_KEY;
    arrow->UITarget = _widget->ActivateButton();
    arrow->Direction = CursorMarkerDirection::North;
    _parentTool.View()->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
}

void GrowthFundHelper::OnFormClick(const UIEventArgs&) {
    CursorMarkerTool::Clear();
}

void GrowthFundHelper::OnActivateClick(const UIEventArgs& args) {
    // This also clears the marker that PointToActivateButton may have set on the button.
    OnFormClick(args);
    auto* window = _parentTool.FindToolInHierarchy<QuestControlTool>(); // It stays below the question.
    if (!window) return;
    // It captures nothing, so it can run even if the sheet closes during the purchase.
    const auto send = [](const Value&) { Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); };
    window->AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(New<ActivateGrowthFundAction>(), Texts::Title,
                                                                    {.Done = send}, "ui_icon_ruby_big");
}

} // namespace orvanta
