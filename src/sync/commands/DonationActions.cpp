/*
 * Holds the donation constructors that need configuration, the debug tool or a loop, which keeps
 * those headers out of DonationActions.h.
 */
#include "sync/commands/DonationActions.h"

#include "config/ConfigConstants.h"
#include "debug/console/DebugTool.h"

namespace orvanta {

// The recipient's name is sent as the uid too, so both keys hold the same text.
DonateUnitAction::DonateUnitAction(int32_t code, int32_t state, int32_t objectId, int32_t unit_code,
                                   std::string_view recipient_name, std::string_view donor_name, std::string_view token)
    : ObjectCommand(code, state, objectId, 0,
                    {{"unit_code", unit_code},
                     {"recipient_name", recipient_name},
                     {"recipient_uid", recipient_name},
                     {"donor_name", donor_name},
                     {"smooth_units_distribution", ConfigConstants::smooth_units_distribution},
                     {"online_token", token}}) {}

// The limit is read when the command is created; switching it later does not affect a request
// already made.
CardFragmentRequestAction::CardFragmentRequestAction(int32_t fragmentCode)
    : GlobalCommand({{"unit_code", fragmentCode}, {"message", ""}, {"big_limit", DebugTool::BIG_LIMIT}}) {}

TransferCardsFromOnline::TransferCardsFromOnline(const OrderedMap<std::string, int32_t>& units) {
    const auto counts = New<Dictionary>();
    // Each unit code becomes a key with its count as the value.
    for (const auto& [code, count] : units) counts->Set(code, count);
    AddParameter("units", counts);
}

} // namespace orvanta
