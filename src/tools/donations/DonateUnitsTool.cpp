/*
 * Runs the dialog in which the player gives units for a request from the squad chat. The request
 * it holds decides what the form shows, whether a unit may still be given and when the tool ends
 * itself. Signals and events of the map lead either to a full setup of the form or to a lighter
 * refresh, while a click on a unit puts a donation into the queue.
 */
#include "tools/donations/DonateUnitsTool.h"

#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/EconomySignals.h"
#include "config/Names.h"
#include "engine/base/SignalBus.h"
#include "features/army/AllUnits.h"
#include "features/donations/DonateData.h"
#include "features/quests/UnlockersHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = DonateUnitsTool;
using Form = UIFormDonateUnits;

DonateUnitsTool::DonateUnitsTool(MapView* view, Ref<ChatMessage> request, SignalBus& signalBus,
                                 UnlockersHelper& unlockers)
    : ToolBase(view)
    , _request(std::move(request))
    , _signalBus(signalBus)
    , _unlockers(unlockers) {}

DonateUnitsTool::~DonateUnitsTool() = default;

void DonateUnitsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<DonateUnitSignal>(_signalBus, &Tool::DonateLimitReached);
    wire.Signal<ChatNewSquadMessageSignal>(_signalBus, &Tool::NewMessageHandler);
    wire.Signal<UnlockersActivityChangedSignal>(_signalBus, &Tool::UpdateDonateForm);
    auto* base = dynamic_cast<BuilderMapView*>(View());
    // The signals above work on any view; only the two events below need the player's own base, so
    // this exit has to stay between them.
    if (!base) return;
    wire(base->UnitCreatedCallback, &Tool::UpdateOneUnit);
    wire(base->OnlineUpdatedForUid, &Tool::OnlineUpdatedHandler);
}

void DonateUnitsTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupDonateForm, this));
}

void DonateUnitsTool::SetupDonateForm(Form& form) {
    Subscribe(form.OnCloseClickedEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.OnDonateUnitClickedEvent, &Tool::DonateHandler);
    SetupDonateFormInternal(form);
}

void DonateUnitsTool::UpdateDonateForm() {
    GetUIForm<Form>([this](Form& form) { SetupDonateFormInternal(form); });
}

void DonateUnitsTool::SetupDonateFormInternal(Form& form) {
    // Reached on every full update as well as on opening, so the dialog also closes when the
    // request has become one of the player's own.
    if (!_request || _request->IsItOurs()) return Destroy(/*stopAllJobs=*/false);
    Form::Units units;
    for (const auto& [code, unit] : AllUnits::GetAllUnits())
        if (unit->HasClass(ObjectClasses::Units) && _unlockers.CheckUnitUnlocked(unit->Code).Success)
            units.push_back(unit);
    form.UpdateUnitsInfo(std::move(units), GetOnlineUnitsInside(), _request);
}

void DonateUnitsTool::RefreshDonateForm() {
    // The list of units stays as it was; only the counts change. A request that can take no more
    // ends the dialog.
    if (!_request->CanDonate()) return Destroy(/*stopAllJobs=*/false);
    GetUIForm<Form>([&](Form& form) { form.Refresh(GetOnlineUnitsInside(), _request); });
}

void DonateUnitsTool::UpdateOneUnit(const std::string& unitCode) {
    GetUIForm<Form>([&](Form& form) { form.RefreshOneUnit(unitCode, _request); });
}

UIFormDonateUnits::Counts DonateUnitsTool::GetOnlineUnitsInside() const {
    const Ref<OnlineAndVersion> online = _request->GetOnline();
    return online ? online->GetUnits(_request->is_squad_war) : Form::Counts();
}

void DonateUnitsTool::OnlineUpdatedHandler(const std::string& recipient) {
    // The recipient may be given by name or by uid, so both are compared.
    if (recipient == _request->sender_name || recipient == _request->sender_uid) RefreshDonateForm();
}

static bool IsSame(const ChatMessage& one, const ChatMessage& other) {
    return one.IsItSameRequest(other.sender_name, other.is_squad_war, other.squad_war_id) ||
           one.IsItSameRequest(other.sender_uid, other.is_squad_war, other.squad_war_id);
}

void DonateUnitsTool::NewMessageHandler(const ChatNewSquadMessageSignal& signal) {
    const Ref<ChatMessage> message = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    // Only a later message replaces the request: with 100 held, 100 is ignored and 101 is taken.
    if (!message || !IsSame(*message, *_request) || message->timestamp <= _request->timestamp) return;
    // This has to come before the update, which reads the request from the field.
    _request = message;
    UpdateDonateForm();
}

void DonateUnitsTool::DonateLimitReached(const DonateUnitSignal& signal) {
    using Halvex::DonateType;
    const Halvex::DonateUnitResponse& answer = signal.Response;
    const bool isForWar = answer.DonateType == DonateType::SquadWar;
    if (answer.Success || (!isForWar && answer.DonateType != DonateType::Squad)) return;
    // The answer is compared by recipient and kind; the war id is the request's own.
    if (_request->IsItSameRequest(answer.RecipientName.ToString(), isForWar, _request->squad_war_id))
        Destroy(/*stopAllJobs=*/false);
}

void DonateUnitsTool::DonateHandler(Ref<UnitDetails> unit) {
    // With 4 places left a unit of 5 is refused, and one of 4 just fits.
    if (!_request->CanDonate() || _request->limit_left() < unit->HousingSpace()) return;
    DonateData::EnqueueAction(_request->sender_name, _request->sender_uid, unit->Code, unit->HousingSpace(),
                              _request->is_squad_war, _request->squad_war_id);
}

} // namespace orvanta
