/*
 * Keeps the buttons of the running micro passes in step with the model, and carries out what the
 * player does with them. Changes of the model, finished upgrades and elapsed timers lead either to
 * a refresh of single passes or to a full update; both ask the Lua scripts for buttons, store
 * them, set the timers anew and fire RefreshMicroPassesSignal. Beside the current buttons there is
 * a map of previous ones, which shows how far progress has grown. Gains of progress resources are
 * summed up until the main builder tool is active and can show them. Claims and fills run as
 * commands through RunNow.
 */
#include "features/micropass/MicroPassHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/PassSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/tasks/TillTimer.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/TopMessages.h"
#include "scripting/lua/AskScripts.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/dialogs/MessageBoxData.h"
#include "ui/micropass/MicroPassModels.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

// The objects of this section are the codes of passes written as text, and beside them
// special_nickname.
static constexpr std::string_view Section = "micro_passes";

// An empty Result means success. Only then are the requests processed; a failed command is logged
// and goes no further.
static bool RunNow(ActionBase& command) {
    command.RealRun();
    if (command.Result.empty())
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    else
        zoLog::Error("MicroPassHelper", Format("{0} error: {1}", command.ActionName(), command.Result));
    return command.Result.empty();
}

MicroPassHelper::MicroPassHelper(LibModel& libModel, SignalBus& signalBus)
    : _libModel(libModel)
    , _signalBus(signalBus) {
    libModel.ModelChangedCallback.Add(this, &MicroPassHelper::OnModelChangedHandler);
    signalBus.Subscribe<MicroPassLifeTimeElapsedSignal>(this, &MicroPassHelper::OnLifeTimeElapsed);
    signalBus.Subscribe<MicroPassPresaleTimeElapsedSignal>(this, &MicroPassHelper::OnOtherTimeElapsed);
    signalBus.Subscribe<MicroPassTopCooldownSignal>(this, &MicroPassHelper::OnOtherTimeElapsed);
    signalBus.Subscribe<UpgradeFinishedSignal>(this, &MicroPassHelper::OnUpgradeFinished);
    signalBus.Subscribe<MainBuilderToolInitializedSignal>(this,
                                                          &MicroPassHelper::TryShowGotMicroPassesResourcesVfxEffect);
}

MicroPassHelper::~MicroPassHelper() {
    // The callback holds a pointer to this object, so it has to go before the object does. The
    // model must therefore outlive the helper.
    _libModel.ModelChangedCallback.Remove(this, &MicroPassHelper::OnModelChangedHandler);
}

bool MicroPassHelper::MicroPassesEnabled() const {
    return ConfigConstants::micro_passes == 1 && _libModel.TutorialCompleted();
}

// ---- The passes that run

bool MicroPassHelper::HasSpecialNickName() const {
    return _libModel.Get(Section, "special_nickname", "active_till") >= Holder::SyncQueue->ServerTimeSec();
}

// While passes are off the scripts aren't asked, and the caller gets a default result, just as
// when they give no answer.
MicroPassesLocalPushesDataResult MicroPassHelper::LuaGetGetLocalPushesData() {
    const auto pushes =
        MicroPassesEnabled() ? AskScripts<MicroPassesLocalPushesDataResult>("zo.getLocalPushesData") : std::nullopt;
    return pushes.value_or(MicroPassesLocalPushesDataResult{});
}

// The codes come in the order of GetMicroPassesButtons, the earliest end first.
std::vector<int32_t> MicroPassHelper::GetAvailablePresaleCodes() {
    std::vector<int32_t> codes;
    const Ref<MicroPassesModel> all = GetMicroPassesButtons();
    for (const Ref<MicroPassButton>& button : all->Buttons)
        if (button->Presale && button->Presale->Available) codes.push_back(button->MicroPass->Code);
    return codes;
}

Ref<MicroPassesModel> MicroPassHelper::GetMicroPassesButtons() {
    const auto all = New<MicroPassesModel>();
    for (const auto& [code, button] : _microPassButtons) all->Buttons.push_back(button);
    // A pass without an end sorts last, and equal ends stay in ascending order of code, because
    // the map gives them so and the sort is stable. With ends of 500, none and 300 for codes 1, 2
    // and 3 the order is 3, 1, 2.
    std::ranges::stable_sort(all->Buttons, {}, [](const Ref<MicroPassButton>& button) {
        return button->EndDate().value_or(std::numeric_limits<int32_t>::max());
    });
    return all;
}

// Null if there are no passes. If none of them has an end, it is the one with the lowest code.
Ref<MicroPassButton> MicroPassHelper::GetMicroPassButtonClosestActiveTill() {
    const Ref<MicroPassesModel> all = GetMicroPassesButtons();
    return all->Buttons.empty() ? nullptr : all->Buttons.front();
}

// Looks up without inserting, whereas the index operator of the map would leave a null button
// behind for an unknown code.
static Ref<MicroPassButton> Find(const std::map<int32_t, Ref<MicroPassButton>>& buttons, int32_t code) {
    const auto found = buttons.find(code);
    return found == buttons.end() ? nullptr : found->second;
}

Ref<MicroPassButton> MicroPassHelper::GetMicroPassesButton(int32_t code) {
    return Find(_microPassButtons, code);
}

Ref<MicroPassButton> MicroPassHelper::TryGetPreviousButton(int32_t code) const {
    return Find(_previousMicroPassButtons, code);
}

// Makes the current button the previous one too, so that there is no growth left to show. If the
// pass is gone, its earlier button goes as well.
void MicroPassHelper::ResetPreviousButton(int32_t code) {
    if (const Ref<MicroPassButton> current = Find(_microPassButtons, code))
        _previousMicroPassButtons[code] = current;
    else
        _previousMicroPassButtons.erase(code);
}

// The earlier one stays until the window has shown how the progress has grown since.
void MicroPassHelper::SetMicroPassButton(int32_t code, const Ref<MicroPassButton>& button) {
    // The current button is fetched first, since the last step replaces it. If its total was 30
    // and the new one has 50, the button with 30 is kept as the previous one.
    const Ref<MicroPassButton> current = GetMicroPassesButton(code);
    _previousMicroPassButtons[code] = current && current->ProgressTotal < button->ProgressTotal ? current : button;
    _microPassButtons[code] = button;
}

Ref<MicroPassButton> MicroPassHelper::LuaGetMicroPassButton(int32_t code) {
    if (!MicroPassesEnabled()) return nullptr;
    const auto answer = AskScripts<MicroPassButtonResult>("zo.getMicroPassButton", {{"microPassCode", code}});
    return answer ? answer->Button : nullptr;
}

// Unlike the query for a single button this doesn't return null: with passes off or without an
// answer the model is just empty.
Ref<MicroPassesModel> MicroPassHelper::LuaGetMicroPassesButtons() {
    const Ref<MicroPassesModel> all =
        MicroPassesEnabled() ? AskScripts<MicroPassesModel>("zo.getMicroPassesButtons") : nullptr;
    return all ? all : New<MicroPassesModel>();
}

void MicroPassHelper::RefreshMicroPassesButtonsInternal(const std::set<int32_t>& codes) {
    // No button from the scripts means that the pass no longer runs, so it is taken out. Its code
    // still goes into the signal, which lets listeners drop it too. Passes outside `codes` stay as
    // they are.
    for (const int32_t code : codes) {
        if (const Ref<MicroPassButton> button = LuaGetMicroPassButton(code))
            SetMicroPassButton(code, button);
        else
            _microPassButtons.erase(code);
    }
    RegisterTimers();
    _signalBus.Fire(RefreshMicroPassesSignal{.Codes = {codes.begin(), codes.end()}});
}

void MicroPassHelper::UpdateMicroPasses(bool reset) {
    if (!MicroPassesEnabled()) return;
    // Running the update command can change the model and so lead back here. Such a call doesn't
    // start a second update; it only notes whether a reset was wanted, and the running one sees to
    // it.
    if (_isUpdating)
        _resetIsDue |= reset;
    else
        UpdateMicroPassesInternal(reset);
}

void MicroPassHelper::UpdateMicroPassesInternal(bool reset) {
    _isUpdating = true;
    // With a reset all buttons are read again below, so the model handler needn't collect passes
    // changed by the command itself.
    _ignoreMicroPassesChanges = reset;
    try {
        RunNow(*New<UpdateMicroPassesAction>());
    } catch (...) {
        // Exceptions are caught so that both flags are cleared in any case; a flag left set would
        // hold up later updates.
        zoLog::Error("MicroPassHelper", std::current_exception());
    }
    _ignoreMicroPassesChanges = _isUpdating = false;
    // The note is cleared even when this update is a reset anyway, otherwise it would cause one
    // more full read later. Without any reset the work ends here, and the model handler has
    // refreshed the passes that changed.
    const bool isDue = std::exchange(_resetIsDue, false);
    if (!reset && !isDue) return;
    std::set<int32_t> codes;
    const Ref<MicroPassesModel> all = LuaGetMicroPassesButtons();
    for (const Ref<MicroPassButton>& button : all->Buttons) {
        SetMicroPassButton(button->MicroPass->Code, button);
        codes.insert(button->MicroPass->Code);
    }
    // Passes that the scripts no longer report are dropped: if 1, 2 and 3 were known and 2 and 4
    // are reported, 1 and 3 go.
    FilterMicroPassButtons(codes);
    RegisterTimers();
    _signalBus.Fire(RefreshMicroPassesSignal{.Codes = {codes.begin(), codes.end()}});
}

void MicroPassHelper::FilterMicroPassButtons(const std::set<int32_t>& codes) {
    std::erase_if(_microPassButtons, [&codes](const auto& entry) { return !codes.contains(entry.first); });
}

// Each kind of timers replaces the earlier ones of its kind.
template <class Signal> class EndTimers {
public:
    // A pass still counts as running in the second of its end, so the timer is set one second
    // later: an end at 1000 gives 1001. Ends that have passed get no timer, which keeps a refresh
    // from setting off the next one at once.
    void Add(int32_t end, int32_t code) {
        if (end >= Holder::SyncQueue->ServerTimeSec()) _timers.push_back(New<Timer>(end + 1, code));
    }
    // Called for an empty list too, because that is what removes earlier timers of the kind.
    void RegisterAt(MapView& view) const { view.RegisterTimers(_timers); }

private:
    using Timer = TillTimerWithParam<Signal, int32_t>;
    std::vector<Ref<Timer>> _timers;
};

void MicroPassHelper::RegisterTimers() {
    // Timers live in the home view; while another view is shown none are set.
    auto* home = Holder::AppViews ? dynamic_cast<HomeMapView*>(Holder::AppViews->GetCurrentMapView()) : nullptr;
    if (!home) return;
    EndTimers<MicroPassLifeTimeElapsedSignal> lives;
    EndTimers<MicroPassPresaleTimeElapsedSignal> presales;
    EndTimers<MicroPassTopCooldownSignal> rankings;
    // All passes are gone through even if only one has changed, since registering replaces the
    // whole kind.
    for (const auto& [code, button] : _microPassButtons) {
        // A missing end becomes 0, which is in the past and so gives no timer.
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

// Other classes and a signal without an object are passed over.
void MicroPassHelper::OnUpgradeFinished(const UpgradeFinishedSignal& signal) {
    constexpr int32_t commandCenter = 40100;
    if (signal.MapObject && signal.MapObject->ClassId() == commandCenter) UpdateMicroPasses(/*reset=*/true);
}

// ---- What changes

void MicroPassHelper::OnModelChangedHandler(const Changes& changes) {
    if (!MicroPassesEnabled()) return;
    std::set<int32_t> codes;
    // Names that aren't numbers, such as special_nickname, turn into 0 and are skipped. The set
    // makes sure that a pass with several changes is refreshed once.
    if (!_ignoreMicroPassesChanges)
        if (const Changes::Found found = changes.FindChanges(Section))
            for (const Ref<ChangeValue>& change : *found)
                if (const int32_t code = std::atoi(change->Object.c_str()); code > 0) codes.insert(code);
    // This must come before the refreshes below: they may take a pass out, and then the gain of
    // its resource wouldn't be found through its button.
    if (changes.HasChange("user", "resources")) CheckMicroPassesResourcesChanges(changes);
    const bool zoCoins = changes.FindChange(WorldSections::User, "resources", "zo_coins") != nullptr;
    for (const auto& [code, button] : _microPassButtons) {
        // A change of zo_coins concerns the passes whose paid line has InApp set, besides those
        // whose own progress resource has changed.
        const bool isSold = zoCoins && button->MicroPass->UnlockPaidLineData.InApp;
        if (isSold || changes.FindChange(WorldSections::User, "resources", button->MicroPass->ProgressResourceName))
            codes.insert(code);
    }
    // What a player can pay with deduvas shows in each pass; the rules may let fame begin one.
    const bool spice = changes.FindChange(WorldSections::User, "resources", "spice") != nullptr;
    // Spice asks for a full reset, which covers the collected codes, so they aren't refreshed
    // singly as well. Fame alone runs the command without a reset.
    if (spice || changes.FindChange(WorldSections::User, "stats", "fame")) UpdateMicroPasses(/*reset=*/spice);
    if (!spice && !codes.empty()) RefreshMicroPassesButtonsInternal(codes);
    if (changes.FindChange(Section, "special_nickname", "active_till"))
        _signalBus.Fire(MicroPassSpecialNickNameChangedSignal());
}

void MicroPassHelper::CheckMicroPassesResourcesChanges(const Changes& changes) {
    for (const auto& [code, button] : _microPassButtons) {
        const std::string& name = button->MicroPass->ProgressResourceName;
        // Differences are added up, because several changes may come before they can be shown: 10
        // to 15 and then 15 to 12 leaves 2.
        if (const Ref<ChangeValue> change = changes.FindChange(WorldSections::User, "resources", name))
            _microPassesResourcesChanges[name] += change->Value - change->OldValue;
    }
    TryShowGotMicroPassesResourcesVfxEffect();
}

// They fly to their button only where the player sees it.
void MicroPassHelper::TryShowGotMicroPassesResourcesVfxEffect() {
    BuilderMapView* city = Holder::AppViews ? Holder::AppViews->CityMapView() : nullptr;
    // If the player is elsewhere the sums stay, and the signal of the initialized main builder
    // tool brings another try.
    if (_microPassesResourcesChanges.empty() || !city || !As<MainBuilderTool>(city->ActiveTool())) return;
    MicroPassesShowGotResourceVfxSignal signal;
    // The sums are emptied before the signal is fired, so a gain is shown once. Names whose sum is
    // zero or negative are dropped without being shown.
    for (const auto& [name, amount] : std::exchange(_microPassesResourcesChanges, {}))
        if (amount > 0) signal.Changes.push_back({name, amount});
    if (!signal.Changes.empty()) _signalBus.Fire(signal);
}

// ---- What the player does

std::optional<Label> MicroPassHelper::CanClaimReward(int32_t code, MicroPassType type) {
    // An empty result means that the scripts raised no objection or gave no answer.
    const auto answer = AskScripts<MicroPassClaimError>("zo.microPassCanClaimReward",
                                                        {{"microPassCode", code}, {"type", int32_t(type)}});
    return answer ? answer->error : std::nullopt;
}

// Empty if the command failed or has no changes. They are returned as a copy, since the command is
// held only by this method.
std::optional<Changes> MicroPassHelper::ClaimReward(int32_t code, MicroPassType type) {
    const auto claim = New<MicroPassClaimRewardAction>(code, type);
    if (!RunNow(*claim) || !claim->Changes()) return {};
    return *claim->Changes();
}

// Goes through checks and prompts in dry mode only, so nothing is filled here; that is left to
// FillCurrentRewardProgress. The callback is captured by value because it may be called after this
// method has returned. With a tool that is being destroyed it isn't called.
void MicroPassHelper::CheckFillCurrentRewardProgressPrompts(ToolBase& tool, int32_t code, Callback<void()> success) {
    if (tool.IsDestroying()) return;
    tool.ExecuteActionWithChecksAndPrompts(New<MicroPassFillItemAction>(code),
                                           {.Done = [success](const Value&) { success(); }}, {.OnlyDryMode = true});
}

std::optional<MessageBoxDataResult> MicroPassHelper::GetFillProgressMessageBoxData(int32_t code) {
    return AskScripts<MessageBoxDataResult>("zo.getFillProgressMessageBoxData", {{"microPassCode", code}});
}

bool MicroPassHelper::FillCurrentRewardProgress(int32_t code) {
    return RunNow(*New<MicroPassFillItemAction>(code));
}

// The pass must be among the current buttons, as the title of its paid line goes into the prompt.
// Requests are processed only when the purchase reports that it is done.
void MicroPassHelper::UnlockMicroPassPaidLineForResource(int32_t code, ToolBase& tool) {
    if (tool.IsDestroying()) return;
    const auto send = [](const Value&) { Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); };
    tool.AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(
        New<UnlockMiroPassPaidLineForResourceAction>(code),
        GetMicroPassesButton(code)->MicroPass->UnlockPaidLineData.Title.Text(), {.Done = send}, /*icon=*/"",
        L10N::GetLocalizedL10NInfo("micro_pass_paid_line_gives"));
}

Task<std::optional<Halvex::TopSquadsForMicropassResponse>>
MicroPassHelper::GetTopSquads(std::string microPassId, CancellationToken cancellation) {
    const auto result = co_await Holder::HalvexSafeHub->TopSquadsForMicropass(
        Halvex::MicroPassId(microPassId), Halvex::SquadId(_libModel.squadId), cancellation);
    // Cancellation is checked before errors, so a request given up by the caller ends without a
    // warning.
    if (cancellation.IsCancelled()) co_return std::nullopt;
    if (result.IsError()) {
        zoLog::Warn("MicroPassHelper", "MicroPass Top: error fetching top squads: " + ErrorText(result.GetError()));
        co_return std::nullopt;
    }
    const Halvex::TopSquadsForMicropassResponse& top = result.GetValue();
    // An absent or empty list counts as no answer, so a caller who gets a value can rely on at
    // least one squad in it.
    if (top.TopSquads && !top.TopSquads->empty()) co_return top;
    zoLog::Warn("MicroPassHelper", "MicroPass Top: empty response");
    co_return std::nullopt;
}

} // namespace orvanta
