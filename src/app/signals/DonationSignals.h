#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/DonationMessages.h"

namespace orvanta {

class DonateUnitSignal { // the server has answered our donation, perhaps with a refusal
public:
    Halvex::DonateUnitResponse Response;
    SIGNAL_RECORD(DonateUnitSignal, Response)
};

class UnitDonatedToSomeoneSignal {
public:
    Halvex::UnitDonatedToSomeoneResponse Response;
    SIGNAL_RECORD(UnitDonatedToSomeoneSignal, Response)
};

class UnitDonatedToUsSignal {
public:
    Halvex::UnitDonatedToUsResponse Response;
    SIGNAL_RECORD(UnitDonatedToUsSignal, Response)
};

} // namespace orvanta
