/*
 * Turns a gift into a request to the realtime hub. The enqueue methods fill a DonateData, reserve
 * room for the gift and keep the token of that reservation, which SendActionToHub passes on with
 * it. Fragments and event resources can be refused at this point, and then nothing is sent. The
 * token later lets ConfirmDonate drop that one reservation, while ResetDonateQueue clears the
 * pending patches as a whole.
 */
#include "features/donations/DonateData.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "net/hub/HalvexGameDonate.h"
#include "net/messages/DonationMessages.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

// War is looked at first, then fragment, then event; a gift with no flag set goes to the squad.
Halvex::DonateType DonateData::Type() const {
    if (SquadWar) return Halvex::DonateType::SquadWar;
    if (CardFragment) return Halvex::DonateType::Fragment;
    return SpecialEvent ? Halvex::DonateType::SpecialEvent : Halvex::DonateType::Squad;
}

void DonateData::EnqueueAction(std::string_view recipientName, std::string_view recipientUid, int32_t unitCode,
                               int32_t limitToDonate, bool squadWar, int32_t squadWarId) {
    DonateData data;
    data.RecipientUid = recipientUid;
    data.RecipientName = recipientName;
    data.UnitCode = unitCode;
    data.SquadWar = squadWar;
    data.SquadWarId = squadWarId;
    data.Limit = limitToDonate;
    // War gifts are reserved under section names of their own, so that they are counted apart from
    // ordinary squad gifts.
    data.Token = OnlineStateManager::Instance().ReserveDonateUnit(
        Holder::UserInfo->userName(), recipientName, recipientUid, unitCode, limitToDonate, squadWar ? "dntws" : "dnts",
        squadWar ? "dntwu" : "dntu", squadWar ? "" : "dntus");
    SendActionToHub(data);
}

// Takes the data by value because it still sets the limit on it. An empty token means that the
// reservation was refused: the reason goes to the log, and the caller learns the code from the
// result.
static void SendReserved(DonateData data, const DonateData::DonateReserveResult& result) {
    if (data.Token.empty()) return zoLog::Internal("DonateData", "CAN NOT Donate. Reason: " + result.LogReason);
    zoLog::Internal("DonateData", "Can Donate. Reason: " + result.LogReason);
    // One unit per gift, matching the one that Reserve takes from the request.
    data.Limit = 1;
    DonateData::SendActionToHub(data);
}

DonateData::DonateReserveResult DonateData::EnqueueCardAction(std::string_view recipientUid, std::string_view,
                                                              int32_t fragmentCode) {
    DonateReserveResult result;
    DonateData data;
    // The uid stands in for the name as well, and the name is what SendActionToHub puts into the
    // request. The name argument is ignored.
    data.RecipientUid = data.RecipientName = recipientUid;
    data.UnitCode = fragmentCode;
    data.CardFragment = true;
    data.Token = FragmentsDonateHelper::ReserveDonateUnit(Holder::UserInfo->userName(), recipientUid, "cdnts", "cdntus",
                                                          "my_donated_cards", result);
    SendReserved(std::move(data), result);
    return result;
}

DonateData::DonateReserveResult DonateData::EnqueueSpecialEventResourceAction(std::string_view recipientUid,
                                                                              std::string_view,
                                                                              int32_t specialEventCode) {
    DonateReserveResult result;
    DonateData data;
    data.RecipientUid = data.RecipientName = recipientUid;
    data.UnitCode = specialEventCode;
    data.SpecialEvent = true;
    data.Token = SpecialEventsHelper::ReserveDonateSpecialEventResource(
        Holder::UserInfo->userName(), recipientUid, SpecialEventsHelper::LIMITS_SECTION,
        SpecialEventsHelper::DONORS_SECTION, SpecialEventsHelper::DONATED_SPECIAL_EVENT_RESOURCES, result);
    SendReserved(std::move(data), result);
    return result;
}

void DonateData::SendActionToHub(const DonateData& data) {
    Halvex::DonateUnitRequest request;
    request.RequesterName = Halvex::UserName(data.RecipientName);
    request.UnitCode = Halvex::UnitCode(data.UnitCode);
    request.UnitLimit = Halvex::HousingSpace(data.Limit);
    request.Token = Halvex::OnlineToken(data.Token);
    request.DonateType = data.Type();
    request.SquadWarId = Halvex::SquadWarId(data.SquadWarId);
    // The call is not awaited, so its outcome does not reach whoever enqueued the gift.
    Holder::HalvexGameDonate->DonateUnit(std::move(request), {}).Forget();
}

void DonateData::ConfirmDonate(std::string_view recipientUid, std::string_view token) {
    OnlineStateManager::Instance().ResetPatch(recipientUid, token);
}

void DonateData::ResetDonateQueue() {
    OnlineStateManager::Instance().ClearPatch();
}

} // namespace orvanta
