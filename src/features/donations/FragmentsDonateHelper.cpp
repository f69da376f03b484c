/*
 * Lets squad members request card fragments and give them to each other. The getters read the
 * request and the daily counts from an online record. DonateCardFragment goes from a chat message
 * to its sender's record, checks the player's own stock and hands the gift to DonateData, which
 * comes back to ReserveDonateUnit for the limits. The methods at the end serve as rules for a
 * command: they patch online records, keep the patch token in the command, and return null to
 * accept or an error to refuse.
 */
#include "features/donations/FragmentsDonateHelper.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/donations/DonationRequest.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {

// These section names have to match the ones EnqueueCardAction passes when it reserves, or the
// getters would read other counts than those a gift changes.
static DonationRequest RequestOf(OnlineAndVersion& record) {
    return {record, "cdnts", "cdntus"};
}

int32_t FragmentsDonateHelper::GetCardsTotalLimit(OnlineAndVersion& record) {
    return RequestOf(record).Read(DonationRequest::LIMITS_LIMIT_KEY);
}
// Includes the units of a lapsed reservation, which the stored "ll" alone would leave out.
int32_t FragmentsDonateHelper::GetLimitLeft(OnlineAndVersion& record) {
    return RequestOf(record).LimitLeft();
}
int32_t FragmentsDonateHelper::GetUserUnitsMax(OnlineAndVersion& record) {
    return RequestOf(record).Read(DonationRequest::LIMITS_ONE_USER_LIMIT_KEY);
}
int32_t FragmentsDonateHelper::GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record) {
    return RequestOf(record).LeftFor(userName);
}
int32_t FragmentsDonateHelper::GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record) {
    return RequestOf(record).GivenBy(userName);
}
// The code of the fragment asked for, as UpdateDonateRequest stores it.
int32_t FragmentsDonateHelper::GetRequestedFragmentCode(OnlineAndVersion& record) {
    return RequestOf(record).Read("cc");
}
OrderedMap<std::string, int32_t> FragmentsDonateHelper::GetUnits(OnlineAndVersion& record) {
    return record.GetUnitsTotransfer("cdntu");
}

int32_t FragmentsDonateHelper::GetDailyDonationDonatedToday(OnlineAndVersion& record) {
    return record.ReadOnlineState("ddl", "c", 0);
}
int32_t FragmentsDonateHelper::GetDailyDonationTotalLimit(OnlineAndVersion& record) {
    return record.ReadOnlineState("ddl", "l", 0);
}
// The first argument plays no part, as one daily count covers the different fragments. The
// comparison is strict: with 3 given out of 3, nothing is left.
bool FragmentsDonateHelper::HasEnoughDailyLimit(int32_t, OnlineAndVersion& record) {
    return GetDailyDonationTotalLimit(record) > GetDailyDonationDonatedToday(record);
}

int32_t FragmentsDonateHelper::NextDonateRequest() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "squad", "card_request_at");
}

static void Refuse(std::string_view message) {
    Holder::MessagesManager->ShowMessage(message, MessageDetailsType::Critical);
}

// Being outside a squad fails without a message, even with showError set. A new request is
// possible once the server time has passed card_request_at; at that very second it is still
// refused.
bool FragmentsDonateHelper::CheckSquadRequestAvailability(bool showError) {
    if (!Holder::LibModel->IsInSquad()) return false;
    if (NextDonateRequest() < Holder::SyncQueue->ServerTimeSec()) return true;
    if (showError)
        Refuse(L10N::FormatActionErrorMessage(
            Dictionary{{"code", GlobalConstants::ActionsErrorsCodes::YouHaveActiveRequest}}));
    return false;
}

// A code that the config doesn't know counts as 0 owned.
static int32_t FragmentsOwned(int32_t fragmentCode) {
    int32_t card = 0, number = 0;
    return FragmentsDonateHelper::GetCardClassAndFragmentNumByFragmentCode(fragmentCode, card, number)
               ? SkinsHelper::GetFragmentsCount(card, number)
               : 0;
}

// Tells whether the player could answer this request from his own stock. A sender without an
// online record gives false, and the limits are not looked at.
bool FragmentsDonateHelper::HasFragments(const ChatMessage& message) {
    const Ref<OnlineAndVersion> online = OnlineStateManager::Instance().GetOnline(message.sender_name);
    return online && FragmentsOwned(GetRequestedFragmentCode(*online)) > 0;
}

void FragmentsDonateHelper::DonateCardFragment(const ChatMessage& message) {
    using Texts = GlobalConstants::DialogStrings;
    const Ref<OnlineAndVersion> online = OnlineStateManager::Instance().GetOnline(message.sender_name);
    if (!online) return zoLog::Warn("FragmentsDonateHelper", "Online is null. Name: " + message.sender_name);
    const int32_t code = GetRequestedFragmentCode(*online);
    if (!Holder::ConfigQueryHelpers->GetConfigFragmentByCode(code)) return;
    // The reservation checks limits but not stock, so the player's own fragments have to be
    // checked before it.
    if (FragmentsOwned(code) < 1) return Refuse(Texts::DonateErrorNotEnoughCards);
    // The record's name is passed where a uid is expected; ReserveDonateUnit uses it to look the
    // same record up again.
    switch (DonateData::EnqueueCardAction(online->name, "", code).Code) {
    case DonateData::ReserverResultCode::no_limit_left:
        return Refuse(Texts::NoLimitLeft);
    case DonateData::ReserverResultCode::no_user_limit_left:
        return Refuse(Texts::DonateErrorMaxCardsSent);
    case DonateData::ReserverResultCode::no_daily_limit_left:
        return Refuse(Texts::DonateErrorMaxCardsSentToday);
    // Nothing is shown for a gift that was sent, as the hub answers later.
    default:
        return;
    }
}

// Both outputs are assigned even for an unknown code, so a caller has to go by the return value.
bool FragmentsDonateHelper::GetCardClassAndFragmentNumByFragmentCode(int32_t fragmentCode, int32_t& cardClassId,
                                                                     int32_t& fragmentNum) {
    const Dictionary* fragment = Holder::ConfigQueryHelpers->GetConfigFragmentByCode(fragmentCode);
    cardClassId = DictionaryUtils::GetIntOrDefault(fragment, "card_class_id", 0);
    fragmentNum = DictionaryUtils::GetIntOrDefault(fragment, "fragment_num", 0);
    return fragment != nullptr;
}

std::string FragmentsDonateHelper::GetLocalizedCardName(int32_t classId) {
    return L10N::GetLocalizedL10NInfo("card_" + std::to_string(classId));
}
// Fragment 2 of card 7 has the key "fragment_card7_2".
std::string FragmentsDonateHelper::GetLocalizedFragmentName(int32_t cardClassId, int32_t fragmentNum) {
    return L10N::GetLocalizedL10NInfo("fragment_card" + std::to_string(cardClassId) + '_' +
                                      std::to_string(fragmentNum));
}

std::string FragmentsDonateHelper::ReserveDonateUnit(std::string_view donor_name, std::string_view recipient_uid,
                                                     std::string_view limitsSection, std::string_view donorsSection,
                                                     std::string_view myDonatedUnitsSection,
                                                     DonateData::DonateReserveResult& reserveResult) {
    // Reserve appends to the reason, so text from an earlier use must be gone.
    reserveResult = {};
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnline(recipient_uid);
    // The code stays ok here; it is the empty token that tells the caller nothing was reserved.
    if (!record) return {};
    // Looks at the giver's own record, while the request stands in the recipient's. Without an own
    // record both numbers are 0, and 0 <= 0 refuses. The day's count is not raised here;
    // UpdateDailyDonateLimit does that.
    const auto checkDay = [](std::string& reason) {
        const Ref<OnlineAndVersion> own = OnlineStateManager::Instance().OurRecord();
        const int32_t limit = own ? GetDailyDonationTotalLimit(*own) : 0;
        const int32_t given = own ? GetDailyDonationDonatedToday(*own) : 0;
        reason += "Donor daily limit: " + std::to_string(limit) + " Donated limit today: " + std::to_string(given) +
                  " Donating 1 limit.";
        if (limit <= given) return DonateData::ReserverResultCode::no_daily_limit_left;
        reason += " OK!";
        return DonateData::ReserverResultCode::ok;
    };
    DonationRequest request(*record, limitsSection, donorsSection);
    // The gift is counted in the recipient's record, with the requested fragment code as its key.
    // The daily check runs last, after the limits of the request and of the donor.
    return request.Reserve(donor_name, myDonatedUnitsSection, std::to_string(request.Read("cc")), checkDay,
                           reserveResult);
}

// What the rules do

Ref<Dictionary> FragmentsDonateHelper::DonateCard(Dictionary& params, Dictionary& cmd,
                                                  std::string_view myDonatedUnitsSection) {
    // Lowers by one the count that Reserve raised in the recipient's record, so both have to use
    // the same section and code.
    DonationRequest::TakeFromReserved(cmd, myDonatedUnitsSection, params["unit_code_to_donate"].ToText());
    return nullptr;
}

// Counts one more gift for today in the player's own record. Without such a record the command is
// accepted unchanged.
Ref<Dictionary> FragmentsDonateHelper::UpdateDailyDonateLimit(Dictionary&, Dictionary& cmd) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    if (!record) return nullptr;
    // Raised first and compared afterwards: with a limit of 3, going from 2 to 3 passes, while
    // going from 3 to 4 is refused and the patch is reset.
    const int32_t given = GetDailyDonationDonatedToday(*record) + 1;
    const std::string token = record->PatchOnlineState("ddl", "c", given, cmd["daily_donate_token"].ToText());
    cmd.Set("daily_donate_token", token);
    if (GetDailyDonationTotalLimit(*record) >= given) return nullptr;
    record->ResetPatch(token);
    return DonationRequest::DonateError();
}

// Opens a new request in the player's own record. The patches share the token made by
// ForgetDonors, so resetting that one token drops the request as a whole.
Ref<Dictionary> FragmentsDonateHelper::UpdateDonateRequest(Dictionary&, Dictionary& cmd, std::string_view donorsSection,
                                                           std::string_view limitsSection) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    if (!record) return nullptr;
    const std::string token = DonationRequest(*record, limitsSection, donorsSection).ForgetDonors();
    // These two belong to the server.
    for (const char* limit : {"l", "ul"}) record->PatchOnlineState(limitsSection, limit, 0, token);
    record->PatchOnlineState(limitsSection, "cc", DictionaryUtils::GetIntOrDefault(&cmd, "unit_code", 0), token);
    cmd.Set("online_token", token);
    return nullptr;
}

// Moves received fragments from the player's online record into the cards of the world. A refusal
// resets the online patches, but cards added for earlier codes stay in the model, so the caller
// has to roll it back.
Ref<Dictionary> FragmentsDonateHelper::TransferCardsFromOnlineToWorld(Dictionary&, Dictionary& cmd,
                                                                      std::string_view unitsSection) {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    if (!record) return nullptr;
    const Ref<Dictionary> units = cmd["units"].AsDictionary();
    std::string token;
    if (units) {
        for (const auto& [code, wanted] : *units) {
            const int32_t count = DictionaryUtils::GetIntOrDefault(units.get(), code, 0);
            const int32_t received = record->ReadOnlineState(unitsSection, code, 0);
            // Asking for 0, or for 2 when 1 was received, refuses the whole command and not just
            // this code.
            if (count < 1 || count > received) {
                record->ResetPatch(token);
                return DonationRequest::DonateError();
            }
            // The token is carried through the loop, so that one reset takes back the earlier
            // codes too. With 3 received and 2 asked for, 1 stays to be collected.
            token = record->PatchOnlineState(unitsSection, code, received - count, token);
            const Dictionary* fragment = Holder::ConfigQueryHelpers->GetConfigFragmentByCode(code);
            const int32_t card = DictionaryUtils::GetIntOrDefault(fragment, "card_class_id", 0);
            const int32_t number = DictionaryUtils::GetIntOrDefault(fragment, "fragment_num", 0);
            // Without a card and a number there is no place in the world to add to, though the
            // online count has been lowered.
            if (card <= 0 || number <= 0) continue;
            const IntKey cardKey(card), numberKey(number);
            LibModel& model = *Holder::LibModel;
            // Adds to what is owned instead of replacing it: 4 owned and 2 collected make 6.
            model.Set(WorldSections::Cards, cardKey, numberKey,
                      model.Get(WorldSections::Cards, cardKey, numberKey) + count);
        }
    }
    // If nothing was patched, an empty value is written, so that no older token stays in the
    // command.
    cmd.Set("online_token", token.empty() ? Value() : Value(token));
    return nullptr;
}

} // namespace orvanta
