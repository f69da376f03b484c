/*
 * Sells embassy offers and explains what they hold. A click leads through a yes/no question,
 * skipped for a free offer, to ConfirmPurchaseEmbassyItem, which runs the purchase;
 * AfterExecuteAction then plays the claim animation, redraws the sheet and opens
 * GotNewDipStatusTool if the diplomacy rank changed. The rank read before the purchase travels
 * through the callbacks as a value. Renewing the offers and the info buttons are separate paths
 * that start from their own events.
 */
#include "tools/port/OrvantaPortTool.h"
#include "config/texts/FormOrvantaPort.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/Image.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/profile/UserProfileHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/ShopActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/port/GotNewDipStatusTool.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/port/EmbassyItemWidget.h"
#include "ui/port/UIEmbassyContentWidget.h"
#include "ui/port/UIFormOrvantaPort.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormOrvantaPort;

// Takes the first reward that is set, in the order box, rarity, crystal, resource, so an offer
// with both a box and a resource shows the box's icon.
static std::string IconOf(const EmbassyItemWidgetData& reward) {
    if (reward.BoxReward) return reward.BoxReward->Icon;
    if (reward.RarityReward) return reward.RarityReward->Icon;
    if (reward.CrystalReward) return reward.CrystalReward->Icon;
    return reward.ResourceReward ? reward.ResourceReward->Icon : "";
}

void OrvantaPortTool::OnEmbassyItemClickedEventHandler(const EmbassyItemClaimAnimationData& animationData) {
    if (!animationData.EmbassyItemViewModel) return;
    const EmbassyItemWidgetModel& offer = animationData.EmbassyItemViewModel->Model;
    if (offer.CostGroup.CostAmount == 0) return ConfirmPurchaseEmbassyItem(animationData);
    const std::string question =
        FormatOrAsIs(Texts::BuyEmbassyItemFormat.Text(), TextHelper::ToFirstCapital(offer.ItemName.Text()),
                     offer.CostGroup.BuyCostText);
    const auto ask = [question, icon = IconOf(offer.Widget)](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, Texts::BuyEmbassyItemTitle.Text(), question);
        form.ShowSubject(icon);
    };
    // The answer arrives after this handler has returned, so the lambda holds its own copy of
    // animationData, not the reference.
    const auto buy = [this, animationData](const UIEventArgs&) { ConfirmPurchaseEmbassyItem(animationData); };
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = Owned(this, buy)}).Forget();
}

void OrvantaPortTool::ConfirmPurchaseEmbassyItem(const EmbassyItemClaimAnimationData& animationData) {
    // Must be read before the action runs: AfterExecuteAction compares it with the rank after the
    // purchase.
    const DiplomacyRanks before = UserProfileHelper::GetDiplomacyRank();
    const auto bought = [this, animationData, before](const Value&) {
        AfterExecuteAction(animationData, before).Forget();
    };
    ExecuteActionWithChecksAndPrompts(New<BuyEmbassyItemAction>(animationData.EmbassyItemViewModel->Model.Code),
                                      {.Done = Owned(this, bought)});
}

// Both arguments are taken by value because the coroutine outlives the lambda call that starts it;
// a reference could dangle after the first co_await.
Task<> OrvantaPortTool::AfterExecuteAction(EmbassyItemClaimAnimationData animationData,
                                           DiplomacyRanks previousDiplomacyRank) {
    if (ToolCancellationToken().IsCancelled()) co_return;
    co_await ShowClaimRewardAnimation(animationData);
    // The tool may have been closed during the animation, so the token is tested again before the
    // window is touched.
    if (ToolCancellationToken().IsCancelled()) co_return;
    RefreshEmbassyAndResources();
    const DiplomacyRanks rank = UserProfileHelper::GetDiplomacyRank();
    // An unchanged rank ends here; any difference, not only a rise, opens the announcement.
    if (rank == previousDiplomacyRank) co_return;
    co_await AddChildTool(FactorySlot<GotNewDipStatusTool>().Create(View(), rank));
}

Task<> OrvantaPortTool::ShowClaimRewardAnimation(EmbassyItemClaimAnimationData animationData) {
    const Ref offer = animationData.EmbassyItemViewModel;
    offer->IsInteractable.SetValue(false);
    co_await OrvantaPassHelper::ControlEmbassyAnimationsAfterClaim(View(), this, animationData);
    offer->IsInteractable.SetValue(true);
}

void OrvantaPortTool::RefreshEmbassyAndResources() {
    SetupUIForm<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) {
        if (!_formIsOpened) return;
        form.UpdateResources();
        form.RefreshEmbassyItems();
    });
}

void OrvantaPortTool::RefreshEmbassyItems(bool forSpice) {
    const auto renewed = [this](const Value&) {
        // Processing comes first so that the redraw reads what the renewal has produced.
        Holder::LibProcessor->ProcessRequests(true);
        RefreshFormOrvantaPort();
    };
    AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(New<GenerateEmbassyItemsAction>(forSpice),
                                                            L10N::GetLocalizedL10NInfo("embassy_renewal"),
                                                            {.Done = Owned(this, renewed)});
}

// ---- What an offer is

void OrvantaPortTool::OnEmbassyItemInfoClickedEventHandler(const Ref<EmbassyItemWidgetViewModel>& viewModel) {
    // A box offer opens the box info and leaves the card as it is; any other offer flips its card.
    if (const auto& box = viewModel->Model.Widget.BoxReward) return ShowUniversalBoxInfo(box->BoxId);
    const bool isFlipped = !viewModel->IsFlipped.Value();
    viewModel->IsFlipped.SetValue(isFlipped);
    // A card just flipped is interactable whatever its state; one flipped back is so only if it is
    // neither redeemed nor locked. A redeemed card thus goes to true on the first press and to
    // false on the second.
    viewModel->IsInteractable.SetValue(isFlipped || (!viewModel->IsRedeemed.Value() && !viewModel->Locked.Value()));
}

void OrvantaPortTool::OnEmbassyItemInfoClickHandler(UIEmbassyItemWidget& sender) {
    const Ref<EmbassyRewardData> offer = sender.Data();
    if (!offer || offer->Code == 0) return;
    const auto box = Holder::UniversalBoxHelper->GetUniversalBoxPreviewItem(offer->Value);
    ShowUniversalBoxInfo(box ? box->code : "");
}

void OrvantaPortTool::OnEmbassyItemWidgetCardInfoClickedEventHandler(UIEmbassyItemWidget* widget) {
    const Ref<EmbassyRewardData> offer = widget ? widget->Data() : nullptr;
    if (offer && offer->Value != 0) ShowPackInfo(offer->Value);
}

void OrvantaPortTool::ShowUniversalBoxInfo(std::string boxId) {
    Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, std::move(boxId)).Forget();
}

} // namespace orvanta
