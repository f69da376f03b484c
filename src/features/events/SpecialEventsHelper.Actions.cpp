/*
 * Drives the special event while the game runs and handles what the player does with it.
 * InitializeActions has the world's event brought up to date, then waits for the next date and is
 * called again through ProcessAfter, so one call keeps the chain going until StopSpecialEventJobs
 * cancels it or no change lies ahead. The wait lives in one static source that both methods share.
 * The donation methods check the event and the online record first and turn refusals into
 * messages.
 */
#include "features/events/SpecialEventsHelper.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/SantaTreeConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/squad/OnlineStateManager.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "sync/commands/PassActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

using Helper = SpecialEventsHelper;
using Texts = GlobalConstants::SantaTreeConstants;

static CancellationSource waiting; // for the event's next change; one at a time

// Nobody is asked when no event runs and none has to end.
static void ProcessEvents() {
    // Must be read before the action runs, since the signal is fired only if the state differs
    // afterwards.
    const ESpecialEventState before = Helper::GetCurrentSpecialEventState();
    const Dictionary* events = Holder::ConfigQueryHelpers->GetConfigSpecialEvents();
    const bool runs = Helper::get_active_special_event(events, Holder::SyncQueue->ServerTimeSec()).has_value();
    // An event that has run out but is still held in the world, say code 7 with no active entry,
    // has to get past this check, or the action could not end it.
    if ((!runs && Helper::GetCurrentSpecialEventCode() == 0) || !New<ProcessSpecialEvents>()->ExecuteAction()) return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    if (Helper::GetCurrentSpecialEventState() != before) Holder::Signals->Fire<SpecialEventStateChangedSignal>();
}

// Looks at the clock once a frame. The second of the date itself still waits: for 1000 the loop
// ends at 1001.
static Task<> ProcessAfter(int32_t at, CancellationToken token) {
    while (at >= Holder::SyncQueue->ServerTimeSec() && !token.IsCancelled()) co_await Frame::Next();
    // A cancelled wait must not begin a new round, because another one may already have taken its
    // place.
    if (!token.IsCancelled()) Helper::InitializeActions();
}

void SpecialEventsHelper::InitializeActions() {
    if (Holder::AppGlobalState->AppState == AppState::Visit) return;
    ProcessEvents();
    // Without this the earlier wait could live on beside the new one and process the same change
    // twice.
    StopSpecialEventJobs();
    const int32_t next = GetActiveSpecialEventStateAt();
    // 0 means that no change lies ahead, so the chain stops here until somebody calls again.
    if (next == 0) return;
    waiting = CancellationSource::Create();
    ProcessAfter(next, waiting.Token()).Forget();
}

void SpecialEventsHelper::StopSpecialEventJobs() {
    // An empty source takes the old one's place, so a later call does not meet the cancelled wait
    // again.
    std::exchange(waiting, {}).Cancel();
}

std::string SpecialEventsHelper::GetSpecialEventTillCounter() {
    int32_t code = 0;
    Dates dates;
    ESpecialEventState state{};
    GetCurrentSpecialEventDatesAndState(code, dates, state);
    // This state comes from the dates and the server clock, not from the one saved in the world,
    // so the text can change before the event has been processed.
    switch (state) {
    case ESpecialEventState::started:
        return FormatOrAsIs(Texts::StartIn.Text(), dates.availabilityDate);
    case ESpecialEventState::started_available:
        return FormatOrAsIs(Texts::EndsIn.Text(), dates.availabilityEndDate);
    case ESpecialEventState::started_unavailable:
        return Texts::EventEnded;
    default:
        return {};
    }
}

static std::string RefusalOf(DonateData::ReserverResultCode code) {
    using Code = DonateData::ReserverResultCode;
    using Says = GlobalConstants::DialogStrings;
    switch (code) {
    case Code::no_limit_left:
        return Says::NoLimitLeft;
    case Code::no_user_limit_left:
    case Code::no_daily_limit_left:
        return Says::DonateErrorMaxSpecialEventResourceSentToday;
    case Code::special_events_codes_mismatch:
        return Says::DonateErrorSpecialEventsCodesMismatch;
    case Code::special_event_not_available:
        return Says::DonateSpecialEventNotAvailable;
    // Codes without a text of their own, success among them, give "", and the caller then shows no
    // message.
    default:
        return {};
    }
}

void SpecialEventsHelper::DonateSpecialEventResource(const ChatMessage& message) {
    using Says = GlobalConstants::DialogStrings;
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnline(message.sender_name);
    if (!record) return zoLog::Warn("SpecialEventsHelper", "Online is null. Name: " + message.sender_name);
    const auto refuse = [](const std::string& why) {
        if (!why.empty()) Holder::MessagesManager->ShowMessage(why, MessageDetailsType::Critical);
    };
    // The event is the one that the request names, not the one of our world; the resource and the
    // donation both follow it.
    const int32_t event = record->ReadOnlineState(Helper::LIMITS_SECTION, Helper::REQUEST_SPECIAL_EVENT_CODE, 0);
    const ResourceType resource = GetSpecialEventResourceType(event);
    if (resource == ResourceType::none) {
        zoLog::Error("SpecialEventsHelper", "DonateSpecialEventResource -> specialEventResource == ResourceType.none");
        return refuse(Says::DonateSpecialEventNotAvailable);
    }
    // The 0 given to CostValueType is no amount; it is built only for the picture tag of the
    // resource.
    if (GetSpecialEventResourcesCount(resource) == 0)
        return refuse(FormatOrAsIs(Says::DonateErrorNotEnoughSpecialEventResource.Text(),
                                   CostValueType(0, resource).GetSpriteNameTag()));
    refuse(RefusalOf(DonateData::EnqueueSpecialEventResourceAction(record->name, record->name, event).Code));
}

bool SpecialEventsHelper::CheckDonateRequestAvailability(bool showError) {
    using Errors = GlobalConstants::ActionsErrorsCodes;
    const auto textOf = [](std::string_view code) { return L10N::FormatActionErrorMessage({{"code", code}}); };
    // With showError off the same checks answer silently.
    const auto refuse = [showError](const std::string& why) {
        if (showError) Holder::MessagesManager->ShowMessage(why, MessageDetailsType::Critical);
        return false;
    };
    if (!Holder::LibModel->IsInSquad()) return refuse(GlobalConstants::DialogStrings::NotInSquadText);
    if (GetCurrentSpecialEventState() != ESpecialEventState::started_available)
        return refuse(textOf(Errors::SpecialEventIsNotStartedAvailableState));
    // The named second is still refused: with request_at 500 a new request passes from 501 on.
    // Without an earlier request the value is 0 and passes.
    if (NextDonateRequest() >= Holder::SyncQueue->ServerTimeSec()) return refuse(textOf(Errors::YouHaveActiveRequest));
    return true;
}

void SpecialEventsHelper::ExecutePassRewardAction(ToolBase& tool, int32_t objectCode, int32_t objectId,
                                                  Callback<void(bool success, const Ref<ActionBase>&)> done) {
    const Ref<ActionBase> action(New<GetSpecialEventRewardAction>(objectCode, objectId));
    // The callback holds its own reference to the action, which therefore lives until the callback
    // is gone, however late the prompt is answered.
    tool.ExecuteClaimResourcesWithPrompt(*action, [action, done] { done(action->ExecuteAction(), action); });
}

} // namespace orvanta
