/*
 * Carries unit donations: a request names who asked and which unit is given, the response tells
 * whether it worked, and two notices report a finished donation. The notices hold the same four
 * values in different orders, so bytes of one must not be decoded as the other.
 */
#pragma once

#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

enum class DonateType : int32_t { Squad = 0, SquadWar = 1, Fragment = 2, SpecialEvent = 3 };
BOOST_DESCRIBE_ENUM(DonateType, Squad, SquadWar, Fragment, SpecialEvent)

struct DonateUnitRequest {
    UserName RequesterName;
    Halvex::UnitCode UnitCode;
    HousingSpace UnitLimit;
    OnlineToken Token;
    // Starts as Squad, the zero value, so a donation for a war has to set it.
    Halvex::DonateType DonateType{};
    Halvex::SquadWarId SquadWarId;
};
BOOST_DESCRIBE_STRUCT(DonateUnitRequest, (), (RequesterName, UnitCode, UnitLimit, Token, DonateType, SquadWarId))

struct DonateUnitResponse {
    UserName RecipientName;
    Halvex::UnitCode UnitCode;
    OnlineToken Token;
    // An answer that ends before this element leaves it false and so reads as a failure.
    bool Success = false;
    Halvex::DonateType DonateType{};
    Halvex::SquadWarId SquadWarId;
};
BOOST_DESCRIBE_STRUCT(DonateUnitResponse, (), (RecipientName, UnitCode, Token, Success, DonateType, SquadWarId))

struct UnitDonatedToSomeoneResponse { // the order on the wire differs from the next one
    Halvex::UnitCode UnitCode;
    UserName DonorName;
    UserName RecipientName;
    Halvex::DonateType DonateType{};
};
BOOST_DESCRIBE_STRUCT(UnitDonatedToSomeoneResponse, (), (UnitCode, DonorName, RecipientName, DonateType))

struct UnitDonatedToUsResponse {
    UserName DonorName;
    UserName RecipientName;
    Halvex::UnitCode UnitCode;
    Halvex::DonateType DonateType{};
};
BOOST_DESCRIBE_STRUCT(UnitDonatedToUsResponse, (), (DonorName, RecipientName, UnitCode, DonateType))

} // namespace orvanta::Halvex
