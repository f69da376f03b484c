#include "features/micropass/MicroPassHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/PassSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/tasks/TillTimer.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/TopMessages.h"
#include "scripting/lua/AskScripts.h"
#include "tools/chain/ToolBase.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/dialogs/MessageBoxData.h"
#include "ui/micropass/MicroPassModels.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Helper = MicroPassHelper;

static constexpr std::string_view Section = "micro_passes";

static bool RunNow(ActionBase& command) {
    command.RealRun();
    if (command.Result.empty())
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    else
        zoLog::Error("MicroPassHelper", command.Result);
    return command.Result.empty();
}

Helper::MicroPassHelper(LibModel& libModel, SignalBus& signalBus) : _libModel(libModel), _signalBus(signalBus) {
    libModel.ModelChangedCallback.Add(this, &Helper::OnModelChanged);
    signalBus.Subscribe<MicroPassLifeTimeElapsedSignal>(this, &Helper::OnLifeTimeElapsed);
    signalBus.Subscribe<MicroPassPresaleTimeElapsedSignal>(this, &Helper::OnOtherTimeElapsed);
    signalBus.Subscribe<MicroPassTopCooldownSignal>(this, &Helper::OnOtherTimeElapsed);
    signalBus.Subscribe<UpgradeFinishedSignal>(this, &Helper::OnUpgradeFinished);
    signalBus.Subscribe<MainBuilderToolInitializedSignal>(this, &Helper::TryShowReceived);
}

Helper::~MicroPassHelper() {
    _libModel.ModelChangedCallback.Remove(this, &Helper::OnModelChanged);
}

bool Helper::AreOn() const {
    return ConfigConstants::micro_passes == 1 && _libModel.TutorialCompleted();
}

// ---- The passes that run

bool Helper::HasSpecialNickName() const {
    return _libModel.Get(Section, "special_nickname", "active_till") >= Holder::SyncQueue->ServerTimeSec();
}

MicroPassesLocalPushesDataResult Helper::LuaGetGetLocalPushesData() {
    const auto pushes = AreOn() ? AskScripts<MicroPassesLocalPushesDataResult>("zo.getLocalPushesData") : std::nullopt;
    return pushes.value_or(MicroPassesLocalPushesDataResult{});
}

std::vector<int32_t> Helper::GetAvailablePresaleCodes() {
    std::vector<int32_t> codes;
    const Ref<MicroPassesButtonsData> all = GetMicroPassesButtons();
    for (const Ref<MicroPassButtonData>& button : all->Buttons)
        if (button->Presale && button->Presale->Available) codes.push_back(button->MicroPass->Code);
    return codes;
}

Ref<MicroPassesButtonsData> Helper::GetMicroPassesButtons() {
    const auto all = New<MicroPassesButtonsData>();
    for (const auto& [code, button] : _buttons) all->Buttons.push_back(button);
    std::ranges::stable_sort(all->Buttons, {}, [](const Ref<MicroPassButtonData>& button) {
        return button->EndDate().value_or(std::numeric_limits<int32_t>::max());
    });
    return all;
}

static Ref<MicroPassButtonData> Find(const std::map<int32_t, Ref<MicroPassButtonData>>& buttons, int32_t code) {
    const auto found = buttons.find(code);
    return found == buttons.end() ? nullptr : found->second;
}

Ref<MicroPassButtonData> Helper::GetMicroPassesButton(int32_t code) {
    return Find(_buttons, code);
}

Ref<MicroPassButtonData> Helper::GetPreviousButton(int32_t code) const {
    return Find(_previousButtons, code);
}

void Helper::ResetPreviousButton(int32_t code) {
    if (const Ref<MicroPassButtonData> current = Find(_buttons, code))
        _previousButtons[code] = current;
    else
        _previousButtons.erase(code);
}

// The earlier one stays until the window has shown how the progress has grown since.
void Helper::SetMicroPassButton(const Ref<MicroPassButtonData>& button) {
    const int32_t code = button->MicroPass->Code;
    Ref<MicroPassButtonData>& previous = _previousButtons[code];
    if (!previous || previous->ProgressTotal >= button->ProgressTotal) previous = button;
    _buttons[code] = button;
}

void Helper::RefreshMicroPassesButtons(const std::set<int32_t>& codes) {
    for (const int32_t code : codes) {
        const auto answer = AskScripts<MicroPassButtonResult>("zo.getMicroPassButton", {{"microPassCode", code}});
        if (answer && answer->Button)
            SetMicroPassButton(answer->Button);
        else
            _buttons.erase(code);
    }
    RegisterTimers();
    _signalBus.Fire(RefreshMicroPassesSignal{.Codes = {codes.begin(), codes.end()}});
}

void Helper::UpdateMicroPasses(bool reset) {
    if (!AreOn() || _isUpdating) return;
    _isUpdating = true;
    _ignoresChanges = reset;
    RunNow(*New<UpdateMicroPassesAction>());
    _ignoresChanges = _isUpdating = false;
    if (!reset) return;
    const auto all = AskScripts<MicroPassesButtonsData>("zo.getMicroPassesButtons");
    std::set<int32_t> codes;
    for (const Ref<MicroPassButtonData>& button : all ? all->Buttons : MicroPassesButtonsData().Buttons) {
        SetMicroPassButton(button);
        codes.insert(button->MicroPass->Code);
    }
    std::erase_if(_buttons, [&codes](const auto& entry) { return !codes.contains(entry.first); });
    RegisterTimers();
    _signalBus.Fire(RefreshMicroPassesSignal{.Codes = {codes.begin(), codes.end()}});
}

// Each kind of timers replaces the earlier ones of its kind.
template <class Signal> class EndTimers {
public:
    void Add(int32_t end, int32_t code) {
        if (end >= Holder::SyncQueue->ServerTimeSec()) _timers.push_back(New<Timer>(end + 1, code));
    }
    void RegisterAt(MapView& view) const { view.RegisterTimers(_timers); }

private:
    using Timer = TillTimerWithParam<Signal, int32_t>;
    std::vector<Ref<Timer>> _timers;
};

void Helper::RegisterTimers() {
    auto* home = Holder::AppViews ? dynamic_cast<HomeMapView*>(Holder::AppViews->GetCurrentMapView()) : nullptr;
    if (!home) return;
    EndTimers<MicroPassLifeTimeElapsedSignal> lives;
    EndTimers<MicroPassPresaleTimeElapsedSignal> presales;
    EndTimers<MicroPassTopCooldownSignal> rankings;
    for (const auto& [code, button] : _buttons) {
        lives.Add(button->EndDate().value_or(0), code);
        if (button->MicroPass->TopCooldown) rankings.Add(button->MicroPass->TopCooldown->Cooldown, code);
        if (!button->Presale) continue;
        presales.Add(button->Presale->ActiveTill, code);
        for (const Ref<MicroPassPresaleOfferItem>& offer : button->Presale->Offers)
            if (offer->State == PromoItemState::Available || offer->State == PromoItemState::Reserved)
                presales.Add(offer->ActiveTill, code);
    }
    lives.RegisterAt(*home);
    presales.RegisterAt(*home);
    rankings.RegisterAt(*home);
}

void Helper::OnUpgradeFinished(const UpgradeFinishedSignal& signal) {
    constexpr int32_t commandCenter = 40100;
    if (signal.MapObject && signal.MapObject->ClassId() == commandCenter) UpdateMicroPasses(/*reset=*/true);
}

// ---- What changes

void Helper::OnModelChanged(const Changes& changes) {
    if (!AreOn()) return;
    std::set<int32_t> codes;
    if (!_ignoresChanges)
        if (const Changes::Found found = changes.FindChanges(Section))
            for (const Ref<ChangeValue>& change : *found)
                if (const int32_t code = std::atoi(change->Object.c_str()); code > 0) codes.insert(code);
    if (changes.HasChange("user", "resources")) CollectReceived(changes);
    const bool zoCoins = changes.FindChange("user", "resources", "zo_coins") != nullptr;
    for (const auto& [code, button] : _buttons) {
        const bool isSold = zoCoins && button->MicroPass->UnlockPaidLineData.InApp;
        if (isSold || changes.FindChange("user", "resources", button->MicroPass->ProgressResourceName))
            codes.insert(code);
    }
    // What a player can pay with deduvas shows in each pass; the rules may let fame begin one.
    const bool spice = changes.FindChange("user", "resources", "spice") != nullptr;
    if (spice || changes.FindChange("user", "stats", "fame")) UpdateMicroPasses(/*reset=*/spice);
    if (!spice && !codes.empty()) RefreshMicroPassesButtons(codes);
    if (changes.FindChange(Section, "special_nickname", "active_till"))
        _signalBus.Fire(MicroPassSpecialNickNameChangedSignal());
}

void Helper::CollectReceived(const Changes& changes) {
    for (const auto& [code, button] : _buttons) {
        const std::string& name = button->MicroPass->ProgressResourceName;
        if (const Ref<ChangeValue> change = changes.FindChange("user", "resources", name))
            _received[name] += change->Value - change->OldValue;
    }
    TryShowReceived();
}

// They fly to their button only where the player sees it.
void Helper::TryShowReceived() {
    BuilderMapView* city = Holder::AppViews ? Holder::AppViews->CityMapView() : nullptr;
    if (_received.empty() || !city || !As<MainBuilderTool>(city->ActiveTool())) return;
    MicroPassesShowGotResourceVfxSignal signal;
    for (const auto& [name, amount] : std::exchange(_received, {}))
        if (amount > 0) signal.Changes.push_back({name, amount});
    if (!signal.Changes.empty()) _signalBus.Fire(signal);
}

// ---- What the player does

std::optional<Label> Helper::CanClaimReward(int32_t code, MicroPassType type) {
    const auto answer = AskScripts<MicroPassClaimError>("zo.microPassCanClaimReward",
                                                        {{"microPassCode", code}, {"type", int32_t(type)}});
    return answer ? answer->error : std::nullopt;
}

std::optional<Changes> Helper::ClaimReward(int32_t code, MicroPassType type) {
    const auto claim = New<MicroPassClaimRewardAction>(code, type);
    if (!RunNow(*claim) || !claim->Changes()) return {};
    return *claim->Changes();
}

void Helper::CheckFillCurrentRewardProgressPrompts(ToolBase& tool, int32_t code, Callback<void()> success) {
    if (tool.IsDestroying()) return;
    tool.ExecuteActionWithChecksAndPrompts(New<MicroPassFillItemAction>(code),
                                           {.Done = [success](const Value&) { success(); }}, {.OnlyDryMode = true});
}

std::optional<MessageBoxDataResult> Helper::GetFillProgressMessageBoxData(int32_t code) {
    return AskScripts<MessageBoxDataResult>("zo.getFillProgressMessageBoxData", {{"microPassCode", code}});
}

bool Helper::FillCurrentRewardProgress(int32_t code) {
    return RunNow(*New<MicroPassFillItemAction>(code));
}

void Helper::UnlockMicroPassPaidLineForResource(int32_t code, ToolBase& tool) {
    if (tool.IsDestroying()) return;
    const auto send = [](const Value&) { Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); };
    tool.ExecuteActionWithChecksAndPrompts(New<UnlockMiroPassPaidLineForResourceAction>(code), {.Done = send});
}

Task<std::optional<Halvex::TopSquadsForMicropassResponse>> Helper::GetTopSquads(std::string microPassId,
                                                                                CancellationToken cancellation) {
    const auto result = co_await Holder::HalvexSafeHub->TopSquadsForMicropass(
        Halvex::MicroPassId(microPassId), Halvex::SquadId(_libModel.squadId), cancellation);
    if (cancellation.IsCancelled()) co_return std::nullopt;
    if (result.IsError()) {
        zoLog::Warn("MicroPassHelper", "MicroPass Top: error fetching top squads: " + ErrorText(result.GetError()));
        co_return std::nullopt;
    }
    const Halvex::TopSquadsForMicropassResponse& top = result.GetValue();
    if (top.TopSquads && !top.TopSquads->empty()) co_return top;
    zoLog::Warn("MicroPassHelper", "MicroPass Top: empty response");
    co_return std::nullopt;
}

} // namespace orvanta
