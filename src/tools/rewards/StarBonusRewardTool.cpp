/*
 * Offers the resources that the star bonus quest can pay out and claims the chosen one. The rows
 * come from a GetQuestRewardAction that is built only to ask the base what is available; a click
 * builds a second one that is really executed. After a successful claim the actions are sent, the
 * next bonus quest starts and the window closes. All of this needs a BuilderMapView; with another
 * view the list is empty and clicks do nothing.
 */
#include "tools/rewards/StarBonusRewardTool.h"

#include "app/signals/BaseSignals.h"
#include "config/Icons.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "localisation/L10N.h"
#include "model/world/ResourceType.h"
#include "sync/commands/QuestActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/offers/UIFormSelectReward.h"
#include "ui/rewards/UISelectRewardWidget.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = StarBonusRewardTool;

// Searches the mapping by the resource's name; a resource that is not listed gets 0.
static int32_t IconOf(ResourceType resource) {
    for (const auto& [name, code] : GlobalConstants::BonusTypeToItemCodeMapping)
        if (name == NameOf(resource)) return code;
    return 0;
}

static ScrollItems FillBonusQuestRewards(BuilderMapView& base) {
    // Never executed here: it only carries the quest code into the query and holds the parameters
    // read below.
    const auto bonus = New<GetQuestRewardAction>(BuilderMapView::STAR_BONUS_QUEST_CODE);
    ScrollItems rewards;
    const auto offered = base.GetAvailableRewards(*bonus);
    // No offer is not an error; the window then shows an empty list.
    if (!offered) return rewards;
    for (const Ref<CostValueType>& reward : *offered) {
        const auto row = New<SelectRewardItemData>();
        row->Cost = reward;
        row->ItemCode = IconOf(reward->Type);
        row->ItemName = L10N::GetLocalizedEnumTypeValueResourceType(reward->Type);
        // The bonus belongs to the action and not to a single reward, so each row shows the same
        // value, or 0 if the parameter is absent.
        row->Bonus = DictionaryUtils::GetIntOrDefault(bonus->Parameters.get(), "_bonus", 0);
        rewards.push_back(row);
    }
    return rewards;
}

// Called with true to attach and with false to detach, so both directions share one list of
// signals.
void StarBonusRewardTool::Listen(bool listen) {
    Wiring(this, listen).Signal<UpgradeFinishedSignal>(*Holder::Signals, &Tool::OnUpgradeFinished);
}

// A higher Command Centre brings more.
void StarBonusRewardTool::OnUpgradeFinished(const UpgradeFinishedSignal&) {
    // The signal is not examined, so any finished upgrade rebuilds the rows, whichever building it
    // was.
    SetupUIForm<UIFormSelectReward>([this](UIFormSelectReward& form) { ShowRewards(form); });
}

void StarBonusRewardTool::AddAllForms() {
    RegisterProxy<UIFormSelectReward>(std::bind_front(&Tool::SetupFormSelectReward, this))->Show("");
}

void StarBonusRewardTool::SetupFormSelectReward(UIFormSelectReward& form) {
    Subscribe(form.OnCloseEvent, &Tool::CloseEventHandler);
    Subscribe(form.GetRewardItemClickedEvent, &Tool::GetRewardItemClickedEventHandler);
    form.UpdateResourcesInfoPanel();
    ShowRewards(form);
}

void StarBonusRewardTool::ShowRewards(UIFormSelectReward& form) const {
    auto* base = dynamic_cast<BuilderMapView*>(View());
    form.UpdateRewardScroll(base ? FillBonusQuestRewards(*base) : ScrollItems());
}

void StarBonusRewardTool::GetRewardItemClickedEventHandler(const UIEventArgs& args) {
    SelectRewardItemData* chosen = nullptr;
    auto* base = dynamic_cast<BuilderMapView*>(View());
    // Leaves without claiming if the click carries no reward row.
    if (!base || !UIEventArgsWithObj::GetParamT(args, chosen)) return;
    const auto claim = New<GetQuestRewardAction>(BuilderMapView::STAR_BONUS_QUEST_CODE);
    claim->AddParameter("reward_resource", NameOf(chosen->Cost->Type));
    // Asks for the storage limit to be checked when the action runs.
    claim->AddParameter("check_limit", true);
    // The prompt may be answered later, so the callback looks up the view anew instead of using
    // base, and gives up if the tool is closing.
    ExecuteClaimResourcesWithPrompt(*claim, Owned(this, [this, claim] {
        const Ref view = IsDestroying() ? nullptr : dynamic_cast<BuilderMapView*>(View());
        // If the claim is refused, the message is shown and the window stays open for another
        // choice.
        if (!view || !ExecuteAction(claim, /*showMessage=*/true)) return;
        // The claim is sent before the next bonus quest starts, and the window closes only after
        // both.
        view->SendActions(/*notifyNow=*/true);
        view->StartBonusQuest();
        Destroy(/*stopAllJobs=*/false);
    }));
}

} // namespace orvanta
