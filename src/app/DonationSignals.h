#pragma once

#include "net/messages/DonationMessages.h"

namespace orvanta {

class DonateUnitSignal { // the server has answered our donation, perhaps with a refusal
public:
    Halvex::DonateUnitResponse Response;
};

class UnitDonatedToSomeoneSignal {
public:
    Halvex::UnitDonatedToSomeoneResponse Response;
};

class UnitDonatedToUsSignal {
public:
    Halvex::UnitDonatedToUsResponse Response;
};

} // namespace orvanta
