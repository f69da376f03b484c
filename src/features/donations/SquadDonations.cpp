// Units given to a member of the squad. His request stands in his online state: "l" the room asked for, "ll" what is
// left of it, "pl" what donations in flight have taken until the server second "pt".
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/donations/DonationRequest.h"
#include "features/squad/SquadLevelsHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

// The squad war has a section of its own, so an ordinary request and a war request can stand in
// one record without sharing their room.
static std::string_view Limits(bool squadWar) {
    return squadWar ? "dntws" : "dnts";
}

static int32_t SquadLimit(bool squadWar) {
    return squadWar ? Holder::LibModel->GetOurOrVisitValue(WorldSections::SquadArmySw, "donate_limit", "total")
                    : Holder::LibModel->GetOurOrVisitValue(WorldSections::User, "squad", "donate_limit");
}

// Reading a request

int32_t OnlineAndVersion::OurSquadLimit(bool squadWar) const {
    // The squad's limit stands in for missing keys in our own record alone. In another member's
    // record a missing "l" or "ll" reads as 0, so he appears to have no room rather than our room.
    return Holder::UserInfo->CheckOurNameOrUid(name) ? SquadLimit(squadWar) : 0;
}

int32_t OnlineAndVersion::GetTotalLimit(bool squadWar) const {
    return ReadOnlineState(Limits(squadWar), "l", OurSquadLimit(squadWar));
}

// Until "pt" the units in flight still hold their places, so "ll" counts as it stands. From that
// second on, "pl" is added back as free room. With "ll" 10, "pl" 4 and "pt" 1000 the result is 10
// at second 999 and 14 at second 1000. A record without "pt" reads it as 0 and takes the second
// way.
int32_t OnlineAndVersion::GetLimitLeft(bool squadWar) const {
    const std::string_view limits = Limits(squadWar);
    const int32_t left = ReadOnlineState(limits, "ll", OurSquadLimit(squadWar));
    const bool reserved = Holder::SyncQueue->ServerTimeSec() < ReadOnlineState(limits, "pt", 0);
    return reserved ? left : left + ReadOnlineState(limits, "pl", 0);
}

// In a squad war nothing is subtracted, because gifts are not counted per donor there. Otherwise
// the result stays between 0 and the maximum: with 5 allowed and 7 given it is 0, not -2. The
// upper bound is raised to at least 0 because std::clamp needs its bounds in order.
int32_t OnlineAndVersion::GetUserUnitsToDonateLeft(std::string_view userName, bool squadWar) const {
    const int32_t most = GetUserUnitsMax(squadWar);
    return squadWar ? most : std::clamp(most - GetUserUnitsToDonated(userName, false), 0, std::max(0, most));
}

int32_t OnlineAndVersion::GetUserUnitsToDonated(std::string_view userName, bool squadWar) const {
    // The record is the recipient's, and the key is the donor's name: the count tells what this
    // donor has given to this one member.
    return squadWar ? 0 : ReadOnlineState("dntus", userName, 0);
}

int32_t OnlineAndVersion::GetUserUnitsMax(bool squadWar) {
    return squadWar ? ConfigConstants::one_user_donate_limit_squadwar : OnlineStateManager::GetOneUserDonateLimit();
}

// Stored codes are read through ReadOnlineState instead of taking the stored count. A code that
// stands only in the patch has no stored count to add to, so its difference is the whole count;
// the Find check keeps a code from the first loop from being overwritten.
OnlineAndVersion::Units OnlineAndVersion::CountsIn(std::string_view section) const {
    Units units;
    if (const Dictionary* stored = ReadOnlineSection(section))
        for (const auto& [code, count] : *stored) units[code] = ReadOnlineState(section, code, 0);
    if (const auto patch = _fullPatch.find(section); patch != _fullPatch.end())
        for (const auto& [code, difference] : patch->second)
            if (!units.Find(code)) units[code] = difference;
    return units;
}

OnlineAndVersion::Units OnlineAndVersion::GetUnits(bool squadWar) const {
    return CountsIn(squadWar ? "dntwu" : "dntu");
}

// Counts in a section can be zero or below after patches; such codes are left out, so a transfer
// sees only units that are there.
OnlineAndVersion::Units OnlineAndVersion::GetUnitsTotransfer(std::string_view section) const {
    Units units;
    for (const auto& [code, count] : CountsIn(section))
        if (count > 0) units[code] = count;
    return units;
}

int32_t OnlineStateManager::GetOneUserDonateLimit() {
    const Dictionary* level =
        Holder::ConfigQueryHelpers->GetConfigSquadLevelByCode(Holder::LibModel->GetSquadLevelCodeInModel());
    // The level of our own squad decides, and the constant serves where the level does not name a
    // limit.
    return DictionaryUtils::GetIntOrDefault(level, "units_send_user_limit", ConfigConstants::one_user_donate_limit);
}

// Units of one class can stand under several codes, so their counts are added up. The default is
// for a member without a record; one whose record holds no such unit gives 0. Codes that the
// configuration does not know are passed over.
int32_t OnlineStateManager::GetUnitsOfTypeCount(std::string_view uid, bool squadWar, int32_t unitClassId,
                                                int32_t defaultValue) const {
    const Ref<OnlineAndVersion> record = GetOnline(uid);
    if (!record) return defaultValue;
    int32_t sum = 0;
    for (const auto& [code, count] : record->GetUnits(squadWar)) {
        const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
        if (unit && DictionaryUtils::GetIntOrDefault(unit, "class_id", 0) == unitClassId) sum += count;
    }
    return sum;
}

// Giving

std::string OnlineStateManager::ReserveDonateUnit(std::string_view donor_name, std::string_view recipient_name,
                                                  std::string_view recipient_uid, int32_t unit_code, int32_t unit_limit,
                                                  std::string_view limits_section, std::string_view units_section,
                                                  std::string_view donors_section) {
    // The change is made first and checked afterwards: room is taken under a token, and if what is
    // left falls below 0 the token is reset and "" tells the caller that nothing was reserved.
    const Ref<OnlineAndVersion> record = GetOnlineByNameOrUid(recipient_name, recipient_uid);
    if (!record) return {};
    DonationRequest request(*record, limits_section, donors_section);
    const std::string token = request.TakeRoom(unit_limit);
    if (request.Read(DonationRequest::LIMITS_LIMIT_LEFT_KEY) < 0) {
        record->ResetPatch(token);
        return {};
    }

    // The counts below go under a second token derived from the first, apart from the room. An
    // abandoned reservation must therefore reset both, or one half of it would stay in the record.
    const std::string secondary = ToSecondary(token);
    const auto addOne = [&](std::string_view section, std::string_view key) {
        const int32_t count = record->ReadOnlineState(section, key, 0) + 1;
        record->PatchOnlineState(section, key, count, secondary);
        return count;
    };
    const Dictionary* squad = Holder::ConfigQueryHelpers->GetConfigSquadLevelByCode(
        Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "squad", "lvl_code"));
    // The unit may arrive under another code than it left with, depending on our squad's level, so
    // the two sections can count different codes for one gift.
    addOne(units_section, std::to_string(SquadLevelsHelper::GetArrivingUnit(unit_code, squad)));
    addOne("my_donated_units", std::to_string(unit_code)); // It leaves his army as it is.
    // The donor's count already includes this unit, hence "<=": with a limit of 5 the fifth unit
    // gives 5 and passes, the sixth gives 6 and both tokens are taken back. Without a donors
    // section the count is neither kept nor checked.
    if (donors_section.empty() || addOne(donors_section, donor_name) <= GetOneUserDonateLimit()) return token;
    record->ResetPatch(token);
    record->ResetPatch(secondary);
    return {};
}

Ref<Dictionary> OnlineStateManager::DonateToRecipientHelper(Dictionary& params, Dictionary& cmd, std::string_view,
                                                            std::string_view, std::string_view) {
    DonationRequest::TakeFromReserved(cmd, "my_donated_units", params["unit_code_to_donate"].ToText());
    return nullptr;
}

Ref<Dictionary> OnlineStateManager::RemoveUnitsFromSquadHelper(Dictionary& params, Dictionary& cmd,
                                                               std::string_view limits_section,
                                                               std::string_view units_section, std::string_view name) {
    // An empty name means our own record. Having no record is not an error here: the command goes
    // on without a patch or a token.
    const Ref<OnlineAndVersion> record = name.empty() ? OurRecord() : GetOnline(name);
    if (!record) return nullptr;
    const std::string unit = params["unit_code_to_remove"].ToText();
    const int32_t count = record->ReadOnlineState(units_section, unit, 0) -
                          DictionaryUtils::GetIntOrDefault(&params, "unit_count_to_remove", 0);
    // The first patch makes the token and the second joins it, so one reset undoes the units and
    // the room together. Removed units give room back: "ll" 10 with a "limit_to_remove" of 5
    // becomes 15.
    const std::string token = record->PatchOnlineState(units_section, unit, count);
    if (!limits_section.empty()) {
        const int32_t left = record->ReadOnlineState(limits_section, "ll", 0) +
                             DictionaryUtils::GetIntOrDefault(&params, "limit_to_remove", 0);
        record->PatchOnlineState(limits_section, "ll", left, token);
    }
    cmd.Set("online_token", token);
    // The check comes after the patch. Removing 3 units where 2 are stored leaves -1, so the patch
    // is reset and the error returned.
    if (record->ReadOnlineState(units_section, unit, 0) >= 0) return nullptr;
    record->ResetPatch(token);
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"code", GlobalConstants::ActionsErrorsCodes::RemoveUnitError}});
}

Ref<Dictionary> OnlineStateManager::UpdateDonateRequest(Dictionary&, Dictionary& cmd, std::string_view limits_section,
                                                        std::string_view donors_section) {
    // Starts our ordinary request anew. Units received but not yet collected still take their
    // housing space: with a limit of 40 and two units of 5 spaces, "ll" starts at 30. The limits
    // section comes before the donors here, the other way round from
    // FragmentsDonateHelper::UpdateDonateRequest, and since both are string views a swap would
    // compile.
    const Ref<OnlineAndVersion> record = OurRecord();
    if (!record) return nullptr;
    const int32_t limit = SquadLimit(false);
    int32_t used = 0;
    for (const auto& [code, count] : record->GetUnits(false)) {
        const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
        used += DictionaryUtils::GetIntOrDefault(unit, "HousingSpace", 0) * count;
    }
    const std::string token = record->PatchOnlineState(limits_section, "l", limit);
    record->PatchOnlineState(limits_section, "ll", limit - used, token);
    record->PatchOnlineState(limits_section, "pl", 0, token);
    record->PatchOnlineState(limits_section, "pt", Holder::SyncQueue->ServerTimeSec() + DonateData::ReservationSeconds,
                             token);
    // Donors start again from 0, so those who reached their limit in the last request can give to
    // this one. These patches share the token of the limits, so the whole new request stands or
    // falls together.
    if (const Dictionary* donors = record->ReadOnlineSection(donors_section))
        for (const auto& [donor, count] : *donors) record->PatchOnlineState(donors_section, donor, 0, token);
    cmd.Set("online_token", token);
    return nullptr;
}

} // namespace orvanta
