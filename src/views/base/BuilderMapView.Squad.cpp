// Gifts between the members of a squad. One of the player's counts in his world once the server has confirmed it.
#include "views/base/BuilderMapView.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "features/donations/DonateData.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {
namespace {

using Halvex::DonateType;
using Halvex::DonateUnitResponse;

// Lifts the gift's reservation, and gives the token under which the command is to run.
std::string Confirm(const std::string& recipient, const std::string& token) {
    // The gift is confirmed under the token as received. Only the secondary form is handed on, so
    // callers must pass the returned token to their command and not the one they came with.
    DonateData::ConfirmDonate(recipient, token);
    return OnlineStateManager::ToSecondary(token);
}

// With no active tool there is nowhere to show the text, and the message is dropped without a
// trace.
void Tell(const MapView& view, const std::string& message) {
    if (view.ActiveTool()) view.ActiveTool()->ShowMessage(message);
}

} // namespace

// Runs a command and, when it is refused, shows the reason that the command left in its Result.
// Callers chain their follow-up on the returned bool, so a callback runs only after a success.
bool BuilderMapView::RunOrTell(ActionBase& action) {
    if (action.ExecuteAction()) return true;
    Tell(*this, action.Result);
    return false;
}

// ---- What the player gives

void BuilderMapView::DonateUnitHandler(const DonateUnitSignal& signal) {
    const DonateUnitResponse& res = signal.Response;
    // Failure is tested before the type, so a refused gift of whatever kind only has its patches
    // reset and never reaches Confirm.
    if (!res.Success) return DonateLimitReached(res);
    if (res.DonateType == DonateType::SpecialEvent) return OnDonateSpecialEventHandler(res);
    if (res.DonateType == DonateType::Fragment) return OnDonateFragmentHandler(res);
    // Two cases are left here, a gift to the squad and one to a squad war. They share the checks
    // and the callback, and differ only in the command that is built.
    ExecuteDonateUnitAction(res);
}

// Undoes the online patches of a refused gift. Both forms of the token are reset, because
// donations work with both: the one received is confirmed, while the secondary one goes into the
// command.
void BuilderMapView::DonateLimitReached(const DonateUnitResponse& res) {
    const std::string recipient = res.RecipientName.ToString(), token = res.Token.ToString();
    OnlineStateManager::Instance().ResetPatch(recipient, token);
    OnlineStateManager::Instance().ResetPatch(recipient, OnlineStateManager::ToSecondary(token));
}

void BuilderMapView::ExecuteDonateUnitAction(const DonateUnitResponse& res) {
    // Confirm runs before the squad building is looked for, so the reservation is lifted even when
    // the method then leaves without giving a command.
    const std::string recipient = res.RecipientName.ToString(), token = Confirm(recipient, res.Token.ToString());
    // FindSquad is dereferenced on the next line, so this test has to stay in front of it.
    if (!HasSquadMapObject()) return;
    const MapObject& squad = *FindSquad();
    const int32_t unit = res.UnitCode.AsPrimitive();
    Ref<ActionBase> action;
    // Both commands name the squad building by code, state and object id. The one for a war also
    // needs the id of that war, which comes first.
    if (res.DonateType == DonateType::SquadWar) {
        action = New<DonateUnitToSquadWarAction>(res.SquadWarId.AsPrimitive(), squad.Code(), squad.State(),
                                                 squad.ObjectId(), unit, recipient, _userInfo->userName(), token);
    } else {
        action = New<DonateUnitAction>(squad.Code(), squad.State(), squad.ObjectId(), unit, recipient,
                                       _userInfo->userName(), token);
    }
    if (RunOrTell(*action)) UnitDonateCallback();
}

// Wraps plain values in a response so that they can take the common path. It enters behind the
// Success test of DonateUnitHandler, which is why Success is given no value here.
void BuilderMapView::SquadWarDonateUnitHandler(const std::string& recipientUid, int32_t unitCode,
                                               const std::string& token) {
    ExecuteDonateUnitAction({.RecipientName = Halvex::UserName(recipientUid),
                             .UnitCode = Halvex::UnitCode(unitCode),
                             .Token = Halvex::OnlineToken(token),
                             .DonateType = DonateType::SquadWar});
}

// Handles a fragment gift that arrives as a response. A refused command ends it without a message,
// unlike DonateFragmentHandler, which tells the player why. After a success the queue is sent at
// once, before the callback runs.
void BuilderMapView::OnDonateFragmentHandler(const DonateUnitResponse& res) {
    const std::string recipient = res.RecipientName.ToString(), token = Confirm(recipient, res.Token.ToString());
    if (!New<DonateCardAction>(res.UnitCode.AsPrimitive(), recipient, _userInfo->userName(), token)->ExecuteAction())
        return;
    SendActions(/*notifyNow=*/true);
    DonateFragmentCallback();
}

// Takes the fragment code as text and turns it into a number once, for both the command and the
// callback. It shows a refusal through RunOrTell and leaves the sending of the queue to others.
void BuilderMapView::DonateFragmentHandler(const std::string& recipient_uid, std::string_view unit_code,
                                           const std::string& token) {
    const std::string secondary = Confirm(recipient_uid, token);
    const int32_t code = Value(unit_code).ToInt();
    if (RunOrTell(*New<DonateCardAction>(code, recipient_uid, _userInfo->userName(), secondary))) {
        FragmentDonateCallback(code);
    }
}

// Unwraps the response for the overload below, which does the work and can also be called with
// plain values.
void BuilderMapView::OnDonateSpecialEventHandler(const DonateUnitResponse& res) {
    OnDonateSpecialEventHandler(res.RecipientName.ToString(), res.UnitCode.ToString(), res.Token.ToString());
}

// Follows the same steps as a fragment gift that arrives as a response: confirm, run, send at
// once, call back. A refusal is silent, and then neither the sending nor the callback happens.
void BuilderMapView::OnDonateSpecialEventHandler(const std::string& recipientName, std::string_view code,
                                                 const std::string& token) {
    const std::string secondary = Confirm(recipientName, token);
    const auto action =
        New<DonateSpecialEventResourceAction>(Value(code).ToInt(), recipientName, _userInfo->userName(), secondary);
    if (!action->ExecuteAction()) return;
    SendActions(/*notifyNow=*/true);
    DonateSpecialEventResourceCallback();
}

// ---- What he receives

void BuilderMapView::UnitDonated(const UnitDonatedToUsSignal& signal) {
    const Halvex::UnitDonatedToUsResponse& gift = signal.Response;
    // Fragments are looked up in a config of their own, so they must branch off before the code is
    // taken for that of a unit.
    if (gift.DonateType == DonateType::Fragment) return OnFragmentDonatedToSquadHandler(gift);
    const Dictionary* unit = _configQueryHelpers->GetConfigUnitByCode(gift.UnitCode.AsPrimitive());
    // An unknown code ends the method before the message and also before the signal below.
    if (!unit) return;
    // The localised name is found by class: a class_id of 7 gives the key "unit_7". If the lookup
    // returns an empty text, the Name from the config stands in for it.
    std::string name =
        L10N::GetLocalizedL10NInfo(Format("unit_{0}", DictionaryUtils::GetIntOrDefault(unit, "class_id", 0)));
    if (name.empty()) name = DictionaryUtils::GetStringOrEmpty(unit, "Name");
    const std::string level = std::to_string(DictionaryUtils::GetIntOrDefault(unit, "level", 0));
    Tell(*this,
         L10N::Format(GlobalConstants::DialogStrings::UnitDonatedFormat, {name, level, gift.DonorName.ToString()}));
    // Gifts for a squad war do not fire the signal. For the others it is fired whether or not a
    // tool was there to show the message.
    if (gift.DonateType != DonateType::SquadWar) _signalBus->Fire<OnSquadUnitsChangedSignal>();
}

// A fragment is described by two values from its config, the class of the card and the number of
// the piece within it. Each becomes a text of its own before both go into the message with the
// donor's name.
void BuilderMapView::OnFragmentDonatedToSquadHandler(const Halvex::UnitDonatedToUsResponse& data) {
    const Dictionary* fragment = _configQueryHelpers->GetConfigFragmentByCode(data.UnitCode.AsPrimitive());
    if (!fragment) return;
    const std::string card =
        FragmentsDonateHelper::GetLocalizedCardName(DictionaryUtils::GetIntOrDefault(fragment, "card_class_id", 0));
    const std::string number =
        L10N::Format(GlobalConstants::CardsFragmentsConstants::FragmentNameFormat,
                     {std::to_string(DictionaryUtils::GetIntOrDefault(fragment, "fragment_num", 0))});
    Tell(*this, L10N::Format(GlobalConstants::DialogStrings::CardFragmentDonatedFormat,
                             {card, number, data.DonorName.ToString()}));
}

void BuilderMapView::OnSpecialEventDonatedToSquadHandler(const DonateUnitResponse& res) {
    // For special events the UnitCode field carries the code of a resource, so it is mapped to a
    // resource type and not looked up among the units.
    const ResourceType resource = SpecialEventsHelper::GetSpecialEventResourceType(res.UnitCode.AsPrimitive());
    Tell(*this, L10N::Format(GlobalConstants::FormSquadControlConstants::SpecialEventResourceDonatedFormat,
                             {L10N::GetLocalizedEnumTypeValueResourceType(resource), res.RecipientName.ToString()}));
}

// ---- What the others do

void BuilderMapView::InfoUnitDonatedHandler(const UnitDonatedToSomeoneSignal& signal) {
    const Halvex::UnitDonatedToSomeoneResponse& gift = signal.Response;
    // War gifts stop here, so through this handler they neither raise the donor's weekly count nor
    // cause a notice. That is why squadWar can be passed as a fixed false.
    if (gift.DonateType == DonateType::SquadWar) return;
    InfoUnitDonatedHandlerInternal(gift.DonorName.ToString(), gift.RecipientName.ToString(), /*squadWar=*/false);
}

// Credits the donor in the squad record and then passes the news on. Without a squad, or when the
// donor is not among its members, neither happens.
void BuilderMapView::InfoUnitDonatedHandlerInternal(const std::string& donorUid, const std::string& recipientUid,
                                                    bool squadWar) {
    const Ref<SquadInfo> squad = _libModel->IsInSquad() ? _libModel->OurSquadInfo() : nullptr;
    if (!squad) return;
    // The donor's uid is compared with the name field of the members, so the two must hold the
    // same kind of identifier.
    const auto donor =
        std::ranges::find_if(squad->members, [&](const auto& member) { return member->name == donorUid; });
    if (donor == squad->members.end()) return;
    // The iterator points to a reference to the member, hence the double access. The count goes up
    // in the squad info held by the model, with no reload here.
    ++(*donor)->squad_units_donated_weekly;
    (squadWar ? InfoUnitSquadWarDonated : InfoUnitDonated)(recipientUid, donorUid);
}

// The signal can name another member, and then it is ignored. Only the player's own uid leads to
// the cleanup.
void BuilderMapView::OnSquadKicked(const OnSquadKickedSignal& signal) {
    if (signal.Response.UserUid == _userInfo->uniqueIdentifier()) KickedFromSquadHandler(signal.Response.Silent);
}

// The order matters to KickedFromSquad, which runs last: by then the squad info is reset, squadId
// is 0 and the queued requests have been told to go out.
void BuilderMapView::KickedFromSquadHandler(bool silentKick) {
    _libModel->ResetOurSquadInfo();
    _libModel->squadId = 0;
    _app->ResetLastChatMessageTimestamp();
    _syncQueue->SendAllRequestsImmediately();
    KickedFromSquad(silentKick);
}

// Serves both joining and leaving. The squad is loaded again only if the player is in one, while
// the level shown in the world and the callback are refreshed either way.
void BuilderMapView::SquadChangedHandler() {
    if (_libModel->IsInSquad()) SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/true, std::nullopt);
    _app->RefreshSquadLevelInWorld(_appGlobalState->AppState);
    SquadChanged();
}

void BuilderMapView::NewMessageHandler(const ChatNewSquadMessageSignal& signal) {
    // Both a signal without a message and a message that does not convert end up as null here, and
    // no sound is played for them.
    const Ref<ChatMessage> message = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    if (!message) return;
    // Donation messages get the "sent" sound whoever wrote them. For the other types it depends on
    // whether the message is the player's own.
    const bool sent = message->type == ChatMessageMode::DonateMessage || message->IsItOurs();
    MasterAudioHelper::Play2DSound("gui", sent ? "message_sent" : "message_recd");
}

void BuilderMapView::OnSquadWarBattleEvent(const OnSquadWarBattleSignal& signal) {
    SquadWarBattle(signal.SquadWarBattleResponse);
}

void BuilderMapView::StartSquadWarEventsTracking() {
    _squadWarHelper->StartSquadWarEventsTracking();
}

} // namespace orvanta
