/*
 * Keeps the counts of an open request by patching the online record ahead of the server. TakeRoom
 * moves units from what is left to what is pending and starts a 60-second window. Reserve does
 * this for one unit, then checks the limits and takes the patch back if one of them fails. The
 * remaining methods read these counts or patch them on behalf of the rules.
 */
#include "features/donations/DonationRequest.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

using Code = DonateData::ReserverResultCode;

// Once the window is over, pending units count as free again: 3 left and 2 pending read as 3
// during it and as 5 afterwards.
int32_t DonationRequest::LimitLeft() const {
    return Holder::SyncQueue->ServerTimeSec() < Read(LIMITS_PENDING_TILL_KEY)
               ? Read(LIMITS_LIMIT_LEFT_KEY)
               : Read(LIMITS_LIMIT_LEFT_KEY) + Read(LIMITS_PENDING_LIMIT_KEY);
}

int32_t DonationRequest::LeftFor(std::string_view donor) const {
    const int32_t most = Read(LIMITS_ONE_USER_LIMIT_KEY);
    // A donor who gave 3 where 2 are allowed gets 0, not -1. The upper bound is kept at 0 or more
    // because std::clamp needs it no lower than the lower bound.
    return std::clamp(most - GivenBy(donor), 0, std::max(0, most));
}

std::string DonationRequest::TakeRoom(int32_t count) {
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    int32_t left = Read(LIMITS_LIMIT_LEFT_KEY);
    std::string token;
    // What was in flight has arrived or never will.
    if (Read(LIMITS_PENDING_TILL_KEY) < now) {
        left += Read(LIMITS_PENDING_LIMIT_KEY);
        Patch(LIMITS_LIMIT_LEFT_KEY, left, token);
        Patch(LIMITS_PENDING_LIMIT_KEY, 0, token);
    }
    Patch(LIMITS_PENDING_TILL_KEY, now + DonateData::ReservationSeconds, token);
    // Read sees the patches made above. With 2 left and 3 pending from a lapsed window, taking 1
    // therefore ends with 4 left and 1 pending.
    Patch(LIMITS_PENDING_LIMIT_KEY, Read(LIMITS_PENDING_LIMIT_KEY) + count, token);
    Patch(LIMITS_LIMIT_LEFT_KEY, left - count, token);
    return token;
}

std::string DonationRequest::Reserve(std::string_view donor, std::string_view gifts, std::string_view gift,
                                     const Check& check, Result& result) {
    const std::string token = TakeRoom(1);
    std::string& reason = result.LogReason;
    // The unit is already taken when the checks run, so a refusal has to go through here to give
    // it back.
    const auto refuse = [&](Code code) {
        _record.ResetPatch(token);
        result.Code = code;
        reason += " NOT OK!";
        return std::string();
    };
    // TakeRoom has subtracted this unit already: the log adds it back, and a value below 0 means
    // that none was left.
    reason += "Request limit left: " + std::to_string(Read(LIMITS_LIMIT_LEFT_KEY) + 1) + " Donating 1 limit.";
    if (Read(LIMITS_LIMIT_LEFT_KEY) < 0) return refuse(Code::no_limit_left);
    const int32_t leftForDonor = LeftFor(donor);
    reason += " OK!Donor can donate limit: " + std::to_string(leftForDonor) + " Donating 1 limit.";
    if (leftForDonor < 1) return refuse(Code::no_user_limit_left);
    reason += " OK!";
    if (const Code code = check(reason); code != Code::ok) return refuse(code);

    // Patched after the last check, so that a refusal has just the first token to reset.
    const std::string secondary = OnlineStateManager::ToSecondary(token);
    _record.PatchOnlineState(_donors, donor, GivenBy(donor) + 1, secondary);
    _record.PatchOnlineState(gifts, gift, _record.ReadOnlineState(gifts, gift, 0) + 1, secondary);
    return token;
}

Ref<Dictionary> DonationRequest::DonateError() {
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"code", GlobalConstants::ActionsErrorsCodes::DonateError}});
}

void DonationRequest::TakeFromReserved(Dictionary& cmd, std::string_view gifts, std::string_view gift) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnlineByNameOrUid(
        cmd["recipient_name"].ToText(), cmd["recipient_uid"].ToText());
    if (!record) return;
    // Takes back one that Reserve added, stopping at 0.
    const int32_t left = std::max(0, record->ReadOnlineState(gifts, gift, 0) - 1);
    cmd.Set("online_token", record->PatchOnlineState(gifts, gift, left, cmd["online_token"].ToText()));
}

std::string DonationRequest::ForgetDonors() {
    std::string token = OnlineAndVersion::GenerateToken();
    if (const Dictionary* donors = _record.ReadOnlineSection(_donors))
        for (const auto& [donor, count] : *donors) _record.PatchOnlineState(_donors, donor, 0, token);
    // Otherwise LimitLeft would add the old request's pending units to the new one.
    Patch(LIMITS_PENDING_LIMIT_KEY, 0, token);
    Patch(LIMITS_PENDING_TILL_KEY, 0, token);
    return token;
}

} // namespace orvanta
