/*
 * Asks the Lua scripts what is unlocked and keeps timers for the unlockers that run out. A model
 * change under "unlockers" rebuilds the timers, fires a signal and turns the scripts'
 * notifications into inbox messages. When a timer elapses, a reset action runs; its changes come
 * back through the same model callback, and without changes the timers are rebuilt directly. Both
 * reactions happen just while the player's home map is the city view.
 */
#include "features/quests/UnlockersHelper.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/tasks/TillTimer.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "scripting/lua/AskScripts.h"
#include "sync/commands/PassActions.h"
#include "sync/records/InboxMessage.h"
#include "ui/controls/StyleHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "views/base/HomeMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

static const RegisteredService<UnlockersHelper> service;

// A missing city view also gives false, as dynamic_cast turns a null pointer into null.
static bool IsAtHome() {
    return Holder::AppViews && dynamic_cast<HomeMapView*>(Holder::AppViews->CityMapView());
}

UnlockersHelper::UnlockersHelper(LibModel& libModel, SignalBus& signalBus)
    : _libModel(libModel)
    , _signalBus(signalBus) {
    signalBus.Subscribe<UnlockerLifeTimeElapsedSignal>(this, &UnlockersHelper::OnUnlockerLifeTimeElapsed);
    libModel.ModelChangedCallback.Add(this, &UnlockersHelper::OnModelChanged);
}

// Scripts that say neither yes nor why not count as a yes, unless the configuration wants it otherwise.
CheckUnlockResult UnlockersHelper::CheckUnlocked(int32_t code, ConfigSections section) const {
    const auto answer =
        AskScripts<CheckUnlockResult>("zo.checkUnlocked", {{"code", code}, {"configSection", int32_t(section)}});
    const bool saysNothing = answer && !answer->Success && !answer->Error;
    // No answer at all counts as unlocked. An answer with neither Success nor Error does so too,
    // unless check_unlock_with_success is 1: then it goes back as it is, a refusal without a
    // reason. An answer with an Error is passed on unchanged.
    if (!answer || (saysNothing && ConfigConstants::check_unlock_with_success != 1)) return {.Success = true};
    return *answer;
}

CheckUnlockResult UnlockersHelper::CheckUnitUnlocked(int32_t code) const {
    return CheckUnlocked(code, ConfigSections::units);
}

CheckUnlockResult UnlockersHelper::CheckBuildingUnlocked(int32_t code) const {
    return CheckUnlocked(code, ConfigSections::items);
}

bool UnlockersHelper::CanOrderUnit(int32_t code) const {
    const CheckUnlockResult answer = CheckUnitUnlocked(code);
    return answer.Success && !answer.ShouldBeHiddenInGui;
}

bool UnlockersHelper::CanShowUnit(int32_t code, int32_t classId) const {
    // A unit without an unlocker is shown without asking the scripts. The others need an upgrade
    // level of at least 1 for classId and must not be hidden. Success doesn't matter here, so a
    // locked unit can be shown although CanOrderUnit refuses it.
    if (DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), "UnlockerCode",
                                         0) == 0)
        return true;
    return _libModel.Get(WorldSections::User, "upgrades", IntKey(classId)) >= 1 &&
           !CheckUnitUnlocked(code).ShouldBeHiddenInGui;
}

CheckUnlockResult UnlockersHelper::CheckUnlockerIsActive(int32_t unlockerCode) const {
    // Without an answer the default record stands, whose Success is false. So silence means no
    // here, but yes in CheckUnlocked.
    return AskScripts<CheckUnlockResult>("zo.isUnlocked", {{"unlockerCode", unlockerCode}})
        .value_or(CheckUnlockResult{});
}

ActiveUnlockersResult UnlockersHelper::GetActiveUnlockers() const {
    return AskScripts<ActiveUnlockersResult>("zo.getActiveUnlockers").value_or(ActiveUnlockersResult{});
}

UnlockersNotificationsResult UnlockersHelper::GetUnlockersNotifications(const std::vector<int32_t>& codes) const {
    const auto asked = New<List>(), sections = New<List>();
    for (const int32_t code : codes) asked->Add(code);
    // The filter names the units section alone, so the scripts are asked about nothing else that
    // an unlocker opens.
    sections->Add(int32_t(ConfigSections::units));
    return AskScripts<UnlockersNotificationsResult>("zo.getUnactiveUnlockersNotifications",
                                                    {{"unlockersCodes", asked}, {"filterConfigSections", sections}})
        .value_or(UnlockersNotificationsResult{});
}

std::optional<int32_t> UnlockersHelper::GetTimerActiveTill(int32_t unlockerCode) const {
    // The time found is the moment the timer fires, one second after the unlocker's ActiveTill.
    // Codes without a timer from the last RegisterTimers give none.
    const auto timer = _timers.find(unlockerCode);
    return timer == _timers.end() ? std::nullopt : std::optional(timer->second);
}

void UnlockersHelper::SetupButtonStyleWithUnlockersCheck(int32_t unlockerCode, ZO_Btn& button) {
    button.SetStyle(StyleHelper::GetButtonStyleResource(unlockerCode > 0 ? "UnlockerOrderItemButtonStyle"
                                                                         : "OrderItemButtonStyle"));
}

bool UnlockersHelper::MicroPassesEnabled() const {
    return ConfigConstants::micro_passes == 1 && _libModel.TutorialCompleted();
}

void UnlockersHelper::ResetUnlockersAction() {
    // While micro passes are off or the tutorial is unfinished, nothing runs, and the timers
    // aren't rebuilt either.
    if (!MicroPassesEnabled()) return;
    // The namespace is needed: inside this method the bare name finds the method itself, not the
    // action class.
    const auto reset = New<orvanta::ResetUnlockersAction>();
    reset->RealRun();
    if (reset->Result.empty())
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    else
        zoLog::Error("ResetUnlockersAction error: " + reset->Result);
    if (!reset->Changes() || reset->Changes()->empty()) RegisterTimers(); // A change registers them by itself.
}

void UnlockersHelper::RegisterTimers() {
    using Timer = TillTimerWithParam<UnlockerLifeTimeElapsedSignal, int32_t>;
    std::vector<Ref<Timer>> timers;
    // The map is rebuilt from nothing, so unlockers that have ended or vanished lose their entry.
    _timers.clear();
    for (const ActiveUnlocker& unlocker : GetActiveUnlockers().Unlockers) {
        // An unlocker without an end reads as 0, lies in the past and gets no timer.
        const int32_t end = unlocker.ActiveTill.value_or(0);
        // The last second still counts as active: at server time 1000 an end of 1000 is kept and
        // one of 999 is skipped.
        if (end < Holder::SyncQueue->ServerTimeSec()) continue;
        // The extra second lets the end pass before the timer fires. An end of 1000 fires at 1001,
        // when the check above drops it; fired at 1000, it would still pass that check and be
        // registered again.
        timers.push_back(New<Timer>(end + 1, unlocker.Code));
        _timers.emplace(unlocker.Code, end + 1);
    }
    // Without a map view no timer runs, but _timers is still filled for GetTimerActiveTill.
    if (MapView* view = Holder::AppViews->GetCurrentMapView()) view->RegisterTimers(timers);
}

void UnlockersHelper::OnUnlockerLifeTimeElapsed() {
    if (IsAtHome()) ResetUnlockersAction();
}

void UnlockersHelper::OnModelChanged(const Changes& changes) {
    const Changes::Found found = changes.FindChanges("unlockers");
    if (!found || !IsAtHome()) return;
    // The timers come before the signal, so a listener that calls GetTimerActiveTill gets the new
    // times.
    RegisterTimers();
    std::vector<int32_t> codes;
    // atoi gives 0 for text that doesn't start with a number, and such changes are left out.
    // Several changes to one unlocker give its code once: "12", "12" and "x" make just 12.
    for (const Ref<ChangeValue>& change : *found)
        if (const int32_t code = std::atoi(change->Object.c_str()); code > 0 && !std::ranges::count(codes, code))
            codes.push_back(code);
    _signalBus.Fire(UnlockersActivityChangedSignal{.UnlockersCodes = codes});
    // A failure among the messages is logged and doesn't reach the model's callback; by now the
    // timers are rebuilt and the signal is out.
    try {
        for (const UnlockerNotification& item : GetUnlockersNotifications(codes).Items) {
            const auto message = New<InboxMessage>();
            message->title = item.Title.Text();
            message->text = item.Message.Text();
            message->image_id = item.IconId;
            message->type = decltype(message->type)::DefaultMessage;
            message->notification_only = item.NotificationOnly;
            Holder::MessagesManager->AddInboxMessageNotification(
                {message, InboxMessagePositionType::Top, InboxMessageStyle::Dark});
        }
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

} // namespace orvanta
