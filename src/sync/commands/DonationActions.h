/*
 * Defines the commands for donations, requests and pass tokens, which are little more than a name
 * and a set of parameters. Those derived from GlobalCommand act on no map object; only donating a
 * unit needs the building it comes from. The classes without a body send no parameters of their
 * own, and their rules have only the name to go by.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/commands/Command.h"

// Asking the squad for help and giving it. The realtime server confirms a donation first; then the donor's world learns
// of it by one of these. Donation tokens never reach a log.

namespace orvanta {

class DonateUnitAction : public ObjectCommand<"donate_unit"> { // of the donor's squad building
public:
    // Three texts follow one another here, so swapped arguments compile without a warning:
    // recipient, donor, then token.
    DonateUnitAction(int32_t code, int32_t state, int32_t objectId, int32_t unit_code, std::string_view recipient_name,
                     std::string_view donor_name, std::string_view token);
    // Experience gained in the last dry run, read from "stats" in the user section.
    int32_t Exp() const { return Gained("stats", "exp"); }
};

class DonateCardAction : public GlobalCommand<"donate_card"> {
public:
    // One argument fills both "recipient_uid" and "recipient_name", and the one token goes out
    // under two keys. Code that hides tokens has to know both keys.
    DonateCardAction(int32_t unit_code, std::string_view recipient_uid, std::string_view donor_name,
                     std::string_view token)
        : GlobalCommand({{"limit_to_donate", 1},
                         {"unit_code", unit_code},
                         {"recipient_uid", recipient_uid},
                         {"recipient_name", recipient_uid},
                         {"donor_name", donor_name},
                         {"online_token", token},
                         {"daily_donate_token", token}}) {}
};

class DonateSpecialEventResourceAction : public GlobalCommand<"donate_event_resource"> {
public:
    // Takes the same arguments as DonateCardAction but writes the token only as "online_token".
    DonateSpecialEventResourceAction(int32_t unit_code, std::string_view recipient_uid, std::string_view donor_name,
                                     std::string_view token)
        : GlobalCommand({{"limit_to_donate", 1},
                         {"unit_code", unit_code},
                         {"recipient_uid", recipient_uid},
                         {"recipient_name", recipient_uid},
                         {"donor_name", donor_name},
                         {"online_token", token}}) {}
};

class CardFragmentRequestAction : public GlobalCommand<"send_card_request"> {
public:
    // Whether the big limit applies is not an argument; the constructor takes it from the debug
    // tool.
    explicit CardFragmentRequestAction(int32_t fragmentCode);
};

class SpecialEventResourceRequestAction : public GlobalCommand<"send_special_event_resource_request"> {
public:
    SpecialEventResourceRequestAction() : GlobalCommand({{"message", ""}}) {}
};

class RefreshDonateLimitAction : public GlobalCommand<"refresh_daily_donate_limit"> {};

// What others gave while the player was away
class TransferCardsFromOnline : public GlobalCommand<"transfer_cards_from_online"> {
public:
    // Maps each code to the number received, so one command covers several kinds of cards.
    explicit TransferCardsFromOnline(const OrderedMap<std::string, int32_t>& units); // by their codes
};
class TransferSpecialEventResourcesFromOnline : public GlobalCommand<"transfer_special_event_resources_from_online"> {
public:
    // A bare count is enough here, as no code is sent with it.
    explicit TransferSpecialEventResourcesFromOnline(int32_t resCount) : GlobalCommand({{"res_count", resCount}}) {}
};

// Pass tokens
class DonatePassToken : public GlobalCommand<"donate_token"> {
public:
    // The two keys are spelt in different styles, and the rules look them up exactly as written.
    DonatePassToken(std::string_view recipientName, int32_t recipientCcLevel)
        : GlobalCommand({{"recipient", recipientName}, {"RecipientCcLevel", recipientCcLevel}}) {}
};
class DonatePassTokenToSelf : public GlobalCommand<"donate_token_to_self"> {};
class RemoveAcceptedPassTokensInfo : public GlobalCommand<"remove_accepted_pass_tokens"> {};

// Of the debug console
class ResetCardFragmentRequestAction : public GlobalCommand<"reset_card_donate_request"> {
public:
    // Uses the same key, "big_limit", as CardFragmentRequestAction, but here the caller decides
    // its value.
    explicit ResetCardFragmentRequestAction(bool bigLimit) : GlobalCommand({{"big_limit", bigLimit}}) {}
};
class ResetSpecialEventResourceDonateRequestTest : public GlobalCommand<"reset_special_event_resource_donate_request"> {
};

} // namespace orvanta
