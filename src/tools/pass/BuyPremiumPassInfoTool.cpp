/*
 * Shows what the premium lines hold up to the present level, and lets the player claim a waiting
 * reward or activate a line with tokens. A claim goes through a limit check, the action and an
 * animation before the window closes. The close button, a finished claim and an activation all end
 * in CloseForm, which only hides the form. The tool is destroyed and the caller told when the form
 * reports that it is hidden.
 */
#include "tools/pass/BuyPremiumPassInfoTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/inventory/InventoryHelper.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "model/rules/LibProcessor.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/pass/PassActivation.h"
#include "ui/pass/OrvantaPassActivateModels.h"
#include "ui/pass/PassForms.h"
#include "ui/pass/UIPassBaseItem.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = BuyPremiumPassInfoTool;

Ref<Tool> BuyPremiumPassInfoTool::Create(MapView* view, Ref<PassRewardData> itemToClaim, Callback<void()> hidden) {
    return FactorySlot<Tool>().Create(view, std::move(itemToClaim), std::move(hidden));
}

BuyPremiumPassInfoTool::BuyPremiumPassInfoTool(MapView* view, Ref<PassRewardData> itemToClaim, Callback<void()> hidden)
    : ToolBase(view)
    , _itemToClaim(std::move(itemToClaim))
    , _formBuyGoldPassHiddenCallback(std::move(hidden)) {}

BuyPremiumPassInfoTool::~BuyPremiumPassInfoTool() = default;

void BuyPremiumPassInfoTool::Listen(bool listen) {
    Wiring(this, listen).Signal<ApplyChangesSignal>(*Holder::Signals, &Tool::OnApplyChangesSignal);
}

void BuyPremiumPassInfoTool::AddAllForms() {
    ShowFormModal<UIFormBuyGoldPass>([this](UIFormBuyGoldPass& form) { SetupFormPremiumRewardLine(form); });
    // This has to follow ShowFormModal, since the proxy used here belongs to the form shown there.
    GetFormProxy<UIFormBuyGoldPass>()->HideFormCompleted.Add(this, &Tool::OnHideFormBuyGoldPassCompleted);
}

void BuyPremiumPassInfoTool::RemoveAllForms() {
    // Taken off before the base class removes the forms, while the proxy can still be found. It
    // may be missing, hence the check.
    if (UIFormProxy* proxy = GetFormProxy<UIFormBuyGoldPass>())
        proxy->HideFormCompleted.Remove(this, &Tool::OnHideFormBuyGoldPassCompleted);
    ToolBase::RemoveAllForms();
}

void BuyPremiumPassInfoTool::CloseForm() {
    HideUIForm<UIFormBuyGoldPass>();
}

void BuyPremiumPassInfoTool::OnHideFormBuyGoldPassCompleted(UIFormProxy&) {
    // The callback moves into a local, so a second hide event finds the member empty. It is called
    // after Destroy, so the caller can go on with this tool already closing.
    const Callback<void()> hidden = std::exchange(_formBuyGoldPassHiddenCallback, {});
    Destroy(false);
    hidden();
}

void BuyPremiumPassInfoTool::SetupFormPremiumRewardLine(UIFormBuyGoldPass& form) {
    Subscribe(form.OnCloseClickedEvent, &Tool::CloseEventHandler);
    Subscribe(form.GoldActivateWithTokensEvent, &Tool::GoldActivateWithTokenEventHandler);
    Subscribe(form.OnOkClickedEvent, &Tool::OnOkClickedEventHandler);
    form.SetupForm(_itemToClaim, GetPremiumPassPossibleRewards(*OrvantaPassHelper::GetOrvantaPassData()),
                   Holder::OrvantaPassLuaHelper->GetOrvantaPassActivateData().Passes);
}

// Equal things are one entry. What the player's present level gives is not lost yet, so it does not count.
ScrollItems BuyPremiumPassInfoTool::GetPremiumPassPossibleRewards(const OrvantaPassData& data) {
    using Rewards = std::vector<Ref<PassRewardData>>;
    const auto merge = [](Rewards& list, const Ref<PassRewardData>& reward) {
        for (const Ref<PassRewardData>& known : list)
            if (known->Equals(*reward)) {
                known->count += reward->count;
                return;
            }
        reward->status = PassRewardState::BuyGoldPassInfo;
        list.push_back(reward);
    };
    Rewards golden, diamond;
    // An index of 3 takes items 0, 1 and 2. The smaller of both numbers keeps an index beyond the
    // last item within the list, and an index of 0 gives no rewards.
    for (int32_t i = 0; i < std::min(data.CurrentItemIndex, int32_t(data.ItemsData.size())); ++i) {
        const PassItemRewards& rewards = data.ItemsData[i]->Rewards;
        // A line that the player already has is left out: with golden active, only diamond rewards
        // are listed.
        if (rewards.PassRewardGolden && !data.Has(PassItemType::Golden)) merge(golden, rewards.PassRewardGolden);
        if (rewards.PassRewardDiamond && !data.Has(PassItemType::Diamond)) merge(diamond, rewards.PassRewardDiamond);
    }
    // Golden rewards come first. Each line was merged on its own, so a reward found in both lines
    // stays as two entries.
    ScrollItems all(golden.begin(), golden.end());
    all.insert(all.end(), diamond.begin(), diamond.end());
    return all;
}

// ---- Claims

void BuyPremiumPassInfoTool::OnOkClickedEventHandler(UIPassBaseItem* item) {
    // A click is dropped while the limit check runs or the claim animation plays.
    if (item && !_claims && !_claimAnimating) ClaimReward(item).Forget();
}

// The item comes as a handle because its widget may go away while the coroutine waits.
Task<> BuyPremiumPassInfoTool::ClaimReward(Handle<UIPassBaseItem> item) {
    // Keeps the tool alive over the wait and inside the callbacks below, which still use its
    // members.
    const Ref self(this);
    _claims = true;
    const auto limit = co_await InventoryHelper::CheckRewardLimit(*this, _itemToClaim, ToolCancellationToken());
    _claims = false;
    // The tool may have been closed during the check, and then no claim may be sent.
    if (IsDestroying()) co_return;
    // Cancel closes the window without a claim. Any other result goes on to claim.
    if (limit == InventoryHelper::CheckRewardLimitResult::Cancel) co_return CloseForm();
    OrvantaPassHelper::ExecutePassRewardAction(
        *this, _itemToClaim->passType, [self, item](bool success, const Ref<ActionBase>& command) {
            // After a failure the window stays open with both flags down, so the player can press
            // the button again.
            if (!success) return;
            Holder::LibProcessor->ProcessRequests(true);
            // Raised before the animation starts, so that the flag ends up false even if the
            // completion callback runs at once.
            self->_claimAnimating = true;
            OrvantaPassHelper::ControlAnimationsAfterClaim(self->View(), self.get(), item.Get(), command, [self] {
                self->_claimAnimating = false;
                self->CloseForm();
            });
        });
}

// ---- Activation

void BuyPremiumPassInfoTool::GoldActivateWithTokenEventHandler() {
    // The flag is set only after a success: a refused try can be repeated, a successful one
    // cannot.
    if (_activatedWithToken || !PassActivation::WithTokens(*this)) return;
    _activatedWithToken = true;
    MasterAudioHelper::Play2DSound("gui", "gold_pass_bought");
    CloseForm();
}

void BuyPremiumPassInfoTool::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    // Also closes the window when a line was activated by other means than its own token button.
    if (PassActivation::IsAmong(signal)) CloseForm();
}

} // namespace orvanta
