#pragma once

#include "features/donations/DonateData.h"
#include "features/squad/OnlineStateManager.h"

namespace orvanta {

// A squad member's open request for things that are given one at a time: fragments of a card, or the resource of an
// event. It stands in his online state, under these keys.
class DonationRequest {
public:
    static constexpr std::string_view LIMITS_LIMIT_KEY = "l", // how many
        LIMITS_LIMIT_LEFT_KEY = "ll",                         // how many are left
        LIMITS_PENDING_LIMIT_KEY = "pl",                      // how many donations in flight have taken
        LIMITS_PENDING_TILL_KEY = "pt",                       // until this server second
        LIMITS_ONE_USER_LIMIT_KEY = "ul";                     // how many each donor may give

    DonationRequest(OnlineAndVersion& record, std::string_view limits, std::string_view donors)
        : _record(record)
        , _limits(limits)
        , _donors(donors) {}

    int32_t Read(std::string_view key) const { return _record.ReadOnlineState(_limits, key, 0); }
    int32_t LimitLeft() const;
    int32_t GivenBy(std::string_view donor) const { return _record.ReadOnlineState(_donors, donor, 0); }
    int32_t LeftFor(std::string_view donor) const;

    // Takes so many before the server has answered. With more than were left, what is left is below 0: reset the
    // token's patch.
    std::string TakeRoom(int32_t count);
    // Takes one, if the donor may give it. `check` adds to the reason, and gives why not. The token, or "".
    using Result = DonateData::DonateReserveResult;
    using Check = std::function<DonateData::ReserverResultCode(std::string& reason)>;
    std::string Reserve(std::string_view donor, std::string_view gifts, std::string_view gift, const Check& check,
                        Result& result);

    // What the rules do
    static Ref<Dictionary> DonateError();
    static void TakeFromReserved(Dictionary& cmd, std::string_view gifts, std::string_view gift);
    std::string ForgetDonors(); // the token of a new request

private:
    void Patch(std::string_view key, int32_t value, std::string& token) {
        token = _record.PatchOnlineState(_limits, key, value, token);
    }

    OnlineAndVersion& _record;
    std::string_view _limits, _donors;
};

} // namespace orvanta
