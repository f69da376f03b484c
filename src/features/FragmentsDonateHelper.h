#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class FragmentsDonateHelper { // the local parts of card fragment donations; each gives none or an error
public:
    static Ref<Dictionary> DonateCard(Dictionary& params, Dictionary& cmd, std::string_view myDonatedUnitsSection);
    static Ref<Dictionary> UpdateDailyDonateLimit(Dictionary& params, Dictionary& cmd);
    static Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view donorsSection,
                                               std::string_view limitsSection);
    static Ref<Dictionary> TransferCardsFromOnlineToWorld(Dictionary& params, Dictionary& cmd,
                                                          std::string_view unitsSection);
};

} // namespace orvanta
