/*
 * Queues received resources and plays them one at a time as effects flying over the screen. The
 * signal handlers append entries, and CheckResourcesReceivedEffectsToPlay takes the front one when
 * nothing else is playing or being touched, then picks the player by resource type. Spice has an
 * extra duty: while its entries wait, the counter on the resources form gets a ceiling that leaves
 * them out, and the ceiling is worked out again when a flight arrives. Effects end asynchronously,
 * so their callbacks check that the tool is still alive before they act.
 */
#include "tools/chain/ToolBase.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/PassSignals.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/input/Input.h"
#include "features/rewards/ResourceVfxEffectData.h"
#include "features/rewards/ResourcesHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceNameValue.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/offers/OfferClaimedRewardsTool.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/hud/UIFormResources.h"
#include "ui/micropass/UIFormMicroPassButton.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/map/MapView.h"

namespace orvanta {

using Effects = GuiVfxEffectController;

// A micropass entry carries a list of named resources and no ResourceTypeValue, so that pointer is
// tested before its type is read.
static bool IsSpice(const ResourceVfxEffectData& entry) {
    return entry.ResourceTypeValue && entry.ResourceTypeValue->Type == ResourceType::spice;
}

// Builds the setup for a flight of coins to the counter. The target point is read from the form
// now, not when the effect starts, and the returned function hands over the same parameters
// object.
static Effects::Setup CurrencyFlight(int32_t count, const UIFormResources& form,
                                     Callback<void()> onTargetReached = {}) {
    const auto parameters = New<Effects::ParametersReceiveCurrencyEffect>();
    parameters->Count = count;
    parameters->TargetPosition = form.DeduvaReceivedPoint();
    parameters->OnTargetReachedCallback = std::move(onTargetReached);
    return [parameters](IGuiVfxEffect&) { return parameters; };
}

// ---- The queue

void ToolBase::OnDeduvaReceivedHandler(const DeduvaReceivedSignal& signal) {
    // The entry must be queued before the ceiling is computed below, or the counter would show the
    // new spice before its coins land. The ceiling is refreshed even when the count is not
    // positive and nothing is queued.
    if (signal.Count > 0)
        _resourcesReceivedToPlayEffects.push_back({New<CostValueType>(signal.Count, ResourceType::spice)});
    SetDeduvaRefreshClampMaxValue(/*reset=*/false, Owned(this, [this](bool wasReset) {
                                      if (wasReset) UpdateFormResources();
                                  }));
}

void ToolBase::OnZoCoinsReceivedSignalHandler(const ZoCoinsReceivedSignal& signal) {
    if (signal.Count > 0)
        _resourcesReceivedToPlayEffects.push_back({New<CostValueType>(signal.Count, ResourceType::zo_coins)});
}

void ToolBase::OnMicroPassesShowGotResourceVfxSignalHandler(const MicroPassesShowGotResourceVfxSignal& signal) {
    if (!signal.Changes.empty()) _resourcesReceivedToPlayEffects.push_back({.ResourceNameValues = signal.Changes});
}

// Starts at most one effect for each call, so it has to be called repeatedly to drain the queue.
// When a guard stops it, the entries stay in place and wait for a later call.
void ToolBase::CheckResourcesReceivedEffectsToPlay() {
    auto& queue = _resourcesReceivedToPlayEffects;
    if (_isDestroying || queue.empty() || Holder::AppGlobalState->Quitting) return;
    try {
        if (Holder::GUIVfxEffectController->IsPlaying()) return;
        if (FindToolInHierarchy<OfferClaimedRewardsTool>()) return; // They would fly over the rewards that it shows.
        if (!Input::Touches().empty() || Input::MouseButton(0)) return; // An effect would take the tap.
        // The entry leaves the queue before it plays. GetDeduvaRefreshClampMaxValue therefore no
        // longer counts it when the flight arrives, and the counter can rise by its amount.
        const ResourceVfxEffectData next = std::move(queue.front());
        queue.erase(queue.begin());
        if (!next.ResourceTypeValue)
            PlayMicroPassResourceReceivedEffect(next.ResourceNameValues);
        else if (IsSpice(next))
            PlayDeduvaReceivedEffect(next.ResourceTypeValue->Value);
        else if (next.ResourceTypeValue->Type == ResourceType::zo_coins)
            PlayZoCoinsReceivedEffect(next.ResourceTypeValue->Value);
    } catch (...) {
        // A failure costs the waiting effects only: the queue holds what to show, while the
        // balance itself lives in UserInfo. Dropping all of it keeps a bad entry from failing
        // again on the next call.
        zoLog::Error(std::current_exception());
        queue.clear();
    }
}

// ---- The spice counter, which rises when the coins arrive

void ToolBase::SetDeduvaRefreshClampMaxValue(bool reset, Callback<void(bool)> callback) {
    SetupUIForm<UIFormResources>([this, reset, callback](UIFormResources& form) {
        // An open quest tool forces a reset as well. The spice entries are removed first, so the
        // ceiling computed next comes out as no value, and the callback learns that a reset took
        // place.
        const bool isReset = reset || FindToolInHierarchy<QuestControlTool>();
        if (isReset) RemoveDeduvasReceivedToPlayEffects();
        form.DeduvaRefreshClampMaxValue = GetDeduvaRefreshClampMaxValue();
        callback(isReset);
    });
}

// Gives the highest spice amount the counter may show while flights are waiting. With a balance of
// 100 and entries of 30 and 20 queued, it is 50; once the first has left the queue it is 80, and
// after the second there is no value, meaning no ceiling.
std::optional<int32_t> ToolBase::GetDeduvaRefreshClampMaxValue() const {
    // The sum is 64 bits wide so that many entries cannot overflow it. The result is held at 0 in
    // case more is queued than the balance now holds, for example after spending.
    int64_t queued = 0;
    for (const ResourceVfxEffectData& entry : _resourcesReceivedToPlayEffects)
        if (IsSpice(entry)) queued += entry.ResourceTypeValue->Value;
    if (queued == 0) return {};
    return int32_t(std::max<int64_t>(0, Holder::UserInfo->spice - queued));
}

void ToolBase::RemoveDeduvasReceivedToPlayEffects() {
    std::erase_if(_resourcesReceivedToPlayEffects, IsSpice);
}

// ---- The effects

void ToolBase::PlayDeduvaReceivedEffect(int32_t count, Callback<void()> completed) {
    constexpr auto type = GuiVfxEffectTypes::DeduvaReceivedEffect;
    // Without a flight nothing would lift the ceiling on arrival, so it is reset here and the form
    // is redrawn at once. The completed callback is not called on this path.
    if (FindToolInHierarchy<QuestControlTool>() || !Holder::GUIVfxEffectController->SupportsEffect(type)) {
        SetDeduvaRefreshClampMaxValue(/*reset=*/true);
        return UpdateFormResources();
    }
    SetupUIForm<UIFormResources>([this, count, completed](UIFormResources& shown) {
        // The callbacks run later. The Ref keeps the tool object in memory until then, though it
        // may have been destroyed as a tool, and the Handle shows whether the form still exists,
        // so both are checked.
        const Ref self(this);
        const Handle<UIFormResources> form(&shown);
        const auto arrived = [self, form] {
            if (self->IsDestroying() || !form) return;
            self->SetDeduvaRefreshClampMaxValue(/*reset=*/false);
            const UIFormResources::BonusParams bonus = form->GetBonusParams();
            form->ControlGemsIconSalePulseAndCounterValue(bonus.SaleMode, bonus.BonusMode, bonus.HasRubin);
        };
        Holder::GUIVfxEffectController->Play(type, CurrencyFlight(count, shown, arrived), [self, form, completed] {
            if (!self->IsDestroying() && form) completed();
        });
    });
}

void ToolBase::PlayZoCoinsReceivedEffect(int32_t countReceived, Callback<void()> completed) {
    constexpr auto type = GuiVfxEffectTypes::ZoCoinsReceived;
    const UIFormResources* form = GetForm<UIFormResources>();
    // These coins have no ceiling to lift, so without a form or a supported effect there is
    // nothing to do, and completed is not called.
    if (!form || !Holder::GUIVfxEffectController->SupportsEffect(type)) return;
    Holder::GUIVfxEffectController->Play(type, CurrencyFlight(countReceived, *form), std::move(completed));
}

void ToolBase::PlayMicroPassResourceReceivedEffect(const std::vector<ResourceNameValue>& resources,
                                                   Callback<void()> completed) {
    // An entry that came from the queue has already been removed, so its effect is dropped during
    // a tutorial, not postponed.
    if (Holder::LuaTutorials->IsTutorialRunning()) return;
    const auto parameters = New<Effects::ParametersMicroPassResource>();
    for (const auto& [name, amount] : resources) {
        // Resources without display data or without an icon are left out, and if none remain the
        // effect is not started.
        const auto look = Holder::ResourcesHelper->GetMicroPassResourceReceivedEffectData(name, amount);
        if (look && !look->ResourceIconId.empty()) parameters->Items.push_back({look->ResourceIconId, look->Count});
    }
    if (parameters->Items.empty()) return;
    // The flight gets a target only when the active tool is the main builder and its micropass
    // button form is there. Otherwise Target keeps its initial value.
    if (const auto root = As<MainBuilderTool>(_view ? _view->ActiveTool() : nullptr))
        if (const auto* button = root->GetForm<UIFormMicroPassButton>()) parameters->Target = &button->GetTransform();
    const auto setUp = [parameters](IGuiVfxEffect&) { return parameters; };
    Holder::GUIVfxEffectController->Play(GuiVfxEffectTypes::MicroPassResourceEffect, setUp,
                                         [self = Ref(this), completed] {
                                             if (!self->IsDestroying()) completed();
                                         });
}

} // namespace orvanta
