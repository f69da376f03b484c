#pragma once

#include "net/Fwd.h"

namespace orvanta {

// One gift to a squad member, on its way to the realtime server. Room for it is reserved in his online state first, so
// that the player sees it at once.
class DonateData {
public:
    enum class ReserverResultCode : int32_t {
        ok = 0,
        no_limit_left = 1,
        no_user_limit_left = 2,
        no_daily_limit_left = 3,
        special_events_codes_mismatch = 4,
        special_event_not_available = 5
    };
    struct DonateReserveResult {
        ReserverResultCode Code = ReserverResultCode::ok;
        std::string LogReason;
    };
    static constexpr int32_t ReservationSeconds = 60;

    std::string RecipientUid, RecipientName;
    int32_t UnitCode = 0; // of a unit, a fragment or an event
    bool SquadWar = false, CardFragment = false, SpecialEvent = false;
    int32_t SquadWarId = 0;
    int32_t Limit = 0; // the room it takes
    std::string Token; // of the reservation

    Halvex::DonateType Type() const;

    static void EnqueueAction(std::string_view recipientName, std::string_view recipientUid, int32_t unitCode,
                              int32_t limitToDonate, bool squadWar, int32_t squadWarId);
    static DonateReserveResult EnqueueCardAction(std::string_view recipientUid, std::string_view recipientName,
                                                 int32_t fragmentCode);
    static DonateReserveResult EnqueueSpecialEventResourceAction(std::string_view recipientUid,
                                                                 std::string_view recipientName,
                                                                 int32_t specialEventCode);
    static void SendActionToHub(const DonateData& data); // the answer comes as a signal
    static void ConfirmDonate(std::string_view recipientUid, std::string_view token);
    static void ResetDonateQueue();
};

} // namespace orvanta
