/*
 * Finds the personal offer that runs, answers for its button, forms and timers, and starts new
 * offers. Each kind is a constant table of script functions, a world section and a start command,
 * so both kinds share one set of methods. The service asks the processors in turn, keeps the first
 * active one and forwards questions and world changes to it. That choice lasts until Reset, which
 * follows a successful start or a restart of the app.
 */
#include "features/offers/OffersHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/SyncSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/TillTimer.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "features/offers/OfferProcessor.h"
#include "features/offers/OfferState.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/Command.h"
#include "sync/commands/PassActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "ui/offers/OffersButtonViewModel.h"
#include "ui/offers/UIFormOffers.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

static const RegisteredService<OffersHelper> service;

namespace {

struct StartOfferData {
    std::optional<int32_t> offerId;
    BOOST_DESCRIBE_CLASS(StartOfferData, (), (offerId), (), ())
};

struct NextOfferData {
    std::optional<int32_t> nextTime;
    BOOST_DESCRIBE_CLASS(NextOfferData, (), (nextTime), (), ())
};

int32_t Now() {
    return Holder::SyncQueue->ServerTimeSec();
}

// The key has to match the function asked: the button's data gets the server time as "time", the
// next time and the start code get it as "at".
template <class T> LuaAnswer<T> AskForNow(std::string_view function, std::string_view timeKey) {
    const auto question = New<Dictionary>();
    question->Set(timeKey, Now());
    return Holder::LuaHelper->CallFunction<T>(function, LuaHelper::Twice(question));
}

// Gives the table a plain function pointer, so that each start builds a command of its own.
template <class Command> Ref<ActionBase> Make() {
    return New<Command>();
}

} // namespace

// ---- One kind of offer

const OfferProcessor OfferProcessor::FirstOfferProcessor({"first_offer", "zo.getFirstOffersButtonData",
                                                          "zo.getFormOffersData", "zo.getFormOfferClaimedRewardsData",
                                                          "zo.getNextFirstOfferTime", "zo.getFirstOfferCode",
                                                          &Make<GenerateFirstOfferAction>});
const OfferProcessor
    OfferProcessor::SmartOfferProcessor({"smart_offer", "zo.getSmartOffersButtonData", "zo.getFormSmartOffersData",
                                         "zo.getFormSmartOfferClaimedRewardsData", "zo.getNextSmartOfferTime",
                                         "zo.getSmartOfferCode", &Make<GenerateSmartOfferAction>});

// A missing answer becomes a default model, which lets callers such as IsActive dereference the
// result without a check.
Ref<OffersButtonModel> OfferProcessor::GetOffersButtonModel() const {
    const Ref<OffersButtonModel> button = AskForNow<OffersButtonModel>(_names.ButtonData, "time");
    return button ? button : New<OffersButtonModel>();
}

OffersModel OfferProcessor::GetFormOffersModel() const {
    return Holder::LuaHelper->CallFunction<OffersModel>(_names.FormData, {}).value_or(OffersModel{});
}

OfferClaimedRewardsModel OfferProcessor::GetFormOfferRewardsModel(std::string_view packId) const {
    return Holder::LuaHelper
        ->CallFunction<OfferClaimedRewardsModel>(_names.ClaimedRewardsData, LuaHelper::Twice(packId))
        .value_or(OfferClaimedRewardsModel{});
}

int32_t OfferProcessor::GetLifetime() const {
    return Holder::LibModel->Get(_names.Section, "common", "to");
}

std::optional<int32_t> OfferProcessor::GetNextOfferTime() const {
    // No answer and an answer without nextTime both come out as none.
    return AskForNow<NextOfferData>(_names.NextTime, "at").value_or(NextOfferData{}).nextTime;
}

bool OfferProcessor::TryStartOffer() const {
    const auto start = AskForNow<StartOfferData>(_names.StartCode, "at");
    // The command is built only for an offerId above zero; no answer, a missing id and 0 all stop
    // before it. Requests are processed only once the command has succeeded.
    if (!start || start->offerId.value_or(0) <= 0 || !_names.StartCommand()->ExecuteAction()) return false;
    Holder::LibProcessor->ProcessRequests(true);
    return true;
}

void OfferProcessor::OnApplyChangesSignal(const ApplyChangesSignal& signal) const {
    // The change is named after the pack and its value is cast straight to OfferState, so 2
    // arrives as Reserved.
    if (const auto pack = signal.Changes.FindChange(_names.Section, "iaps"))
        Holder::Signals->Fire(OffersChangedSignal{pack->Name, OfferState(pack->Value)});
}

// ---- The service

static constexpr std::array processors = {&OfferProcessor::FirstOfferProcessor, &OfferProcessor::SmartOfferProcessor};

void OffersHelper::Construct(SignalBus& signalBus) {
    signalBus.Subscribe<ApplyChangesSignal>(this, &OffersHelper::OnApplyChangesSignal);
    signalBus.Subscribe<RestartAppSignal>(this, &OffersHelper::OnRestart);
}

const OfferProcessor* OffersHelper::GetActiveOfferProcessor() const {
    // Only a found processor is kept. While none is active, each call searches again and asks the
    // scripts anew.
    if (_currentOfferProcessor) return _currentOfferProcessor;
    // The order of the array decides: if both kinds are active, the first offer wins over the
    // smart one.
    const auto active = std::ranges::find_if(processors, &OfferProcessor::IsActive);
    return _currentOfferProcessor = active == processors.end() ? nullptr : *active;
}

void OffersHelper::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    if (const OfferProcessor* active = GetActiveOfferProcessor()) active->OnApplyChangesSignal(signal);
}

bool OffersHelper::OffersButtonIsActive() const {
    return GetOffersButtonModel()->IsActive;
}

Ref<ITimer> OffersHelper::GetOfferLifetimeTimer() {
    const OfferProcessor* active = GetActiveOfferProcessor();
    // An offer that ends at this very second is already over: with an end of 1000, the timer
    // exists at 999 and not at 1000.
    if (!active || active->GetLifetime() <= Now()) return nullptr;
    return New<TillTimer<OfferLifetimeElapsedSignal>>(active->GetLifetime());
}

Ref<ITimer> OffersHelper::GetNextOfferCheckTimer() {
    const OfferProcessor* active = GetActiveOfferProcessor();
    const std::optional<int32_t> next = active ? active->GetNextOfferTime() : std::nullopt;
    // Unlike the lifetime, a time equal to now still counts: 1000 gives a timer at 1000, and none
    // at 1001.
    if (!next || *next < Now()) return nullptr;
    return New<TillTimer<TryStartOfferSignal>>(*next);
}

Ref<OffersButtonModel> OffersHelper::GetOffersButtonModel() const {
    const OfferProcessor* active = GetActiveOfferProcessor();
    return active ? active->GetOffersButtonModel() : New<OffersButtonModel>();
}

OffersModel OffersHelper::GetFormOffersModel() const {
    const OfferProcessor* active = GetActiveOfferProcessor();
    return active ? active->GetFormOffersModel() : OffersModel{};
}

OfferClaimedRewardsModel OffersHelper::GetFormOfferRewardsModel(std::string_view packId) const {
    const OfferProcessor* active = GetActiveOfferProcessor();
    return active ? active->GetFormOfferRewardsModel(packId) : OfferClaimedRewardsModel{};
}

bool OffersHelper::TryStartOffers() {
    // Counting visits both processors, whereas a search would stop at the first success and leave
    // the other kind unstarted. The tutorial is tested first, so no script is asked before it is
    // completed.
    if (!Holder::LibModel->TutorialCompleted() ||
        std::ranges::count_if(processors, &OfferProcessor::TryStartOffer) == 0)
        return false;
    // A processor kept from before would hide a newly started offer of the other kind.
    Reset();
    // With another kind of view, or none, the cast gives null and no timer is added, but the start
    // still counts.
    if (auto* home = dynamic_cast<HomeMapView*>(Holder::AppViews->CityMapView())) home->AddOffersTimer();
    return true;
}

} // namespace orvanta
