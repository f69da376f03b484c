#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OnlineAndVersion;

class FragmentsDonateHelper { // the local parts of card fragment donations; each gives none or an error
public:
    static Ref<Dictionary> DonateCard(Dictionary& params, Dictionary& cmd, std::string_view myDonatedUnitsSection);
    static Ref<Dictionary> UpdateDailyDonateLimit(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view donorsSection,
                                               std::string_view limitsSection);
    static Ref<Dictionary> TransferCardsFromOnlineToWorld(Dictionary& params, Dictionary& cmd,
                                                          std::string_view unitsSection);

    // His request, and what one player has given and may still give
    static int32_t GetCardsTotalLimit(OnlineAndVersion& record);
    static int32_t GetLimitLeft(OnlineAndVersion& record);
    static int32_t GetUserUnitsMax(OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonateLeft(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetUserUnitsToDonated(std::string_view userName, OnlineAndVersion& record);
    static int32_t GetRequestedFragmentCode(OnlineAndVersion& record);
};

} // namespace orvanta
