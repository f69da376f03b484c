#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "features/donations/DonateData.h"

namespace orvanta {

class ChatMessage;
class OnlineAndVersion;

// Squad members ask each other for fragments of cards, one kind at a time.
class FragmentsDonateHelper {
public:
    // A member's request, and what one player has given and may still give
    static int32_t GetCardsTotalLimit(OnlineAndVersion& record);
    static int32_t GetLimitLeft(OnlineAndVersion& record);
    static int32_t GetUserUnitsMax(OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetRequestedFragmentCode(OnlineAndVersion& record);
    static OrderedMap<std::string, int32_t> GetUnits(OnlineAndVersion& record); // received and not yet collected

    // What a donor may give in a day
    static int32_t GetDailyDonationDonatedToday(OnlineAndVersion& record);
    static int32_t GetDailyDonationTotalLimit(OnlineAndVersion& record);
    static bool HasEnoughDailyLimit(int32_t cardCode, OnlineAndVersion& record);

    static int32_t NextDonateRequest(); // server seconds
    static bool CheckSquadRequestAvailability(bool showError);
    static bool HasFragments(const ChatMessage& message);       // of the kind that it asks for
    static void DonateCardFragment(const ChatMessage& message); // one, or it tells why not
    static bool GetCardClassAndFragmentNumByFragmentCode(int32_t fragmentCode, int32_t& cardClassId,
                                                         int32_t& fragmentNum);
    static std::string GetLocalizedCardName(int32_t classId);
    static std::string GetLocalizedFragmentName(int32_t cardClassId, int32_t fragmentNum);

    // Takes one from the request before the server has answered; gives the token, or "".
    static std::string ReserveDonateUnit(std::string_view donor_name, std::string_view recipient_uid,
                                         std::string_view limitsSection, std::string_view donorsSection,
                                         std::string_view myDonatedUnitsSection,
                                         DonateData::DonateReserveResult& reserveResult);

    // What the rules do; each gives none or an error.
    static Ref<Dictionary> DonateCard(Dictionary& params, Dictionary& cmd, std::string_view myDonatedUnitsSection);
    static Ref<Dictionary> UpdateDailyDonateLimit(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view donorsSection,
                                               std::string_view limitsSection);
    static Ref<Dictionary> TransferCardsFromOnlineToWorld(Dictionary& params, Dictionary& cmd,
                                                          std::string_view unitsSection);
};

} // namespace orvanta
