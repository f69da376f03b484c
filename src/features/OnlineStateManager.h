#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OnlineAndVersion : public RefCounted { // what others see of a player
public:
    int32_t ReadOnlineState(std::string_view p1, std::string_view p2, int32_t defaultValue);
};

class OnlineStateManager {
public:
    static OnlineStateManager& Instance();

    Ref<OnlineAndVersion> GetOnline(std::string_view name); // none: unknown

    // The local parts of unit donations; each gives none or an error. A section that is not used is empty.
    Ref<Dictionary> DonateToRecipientHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                            std::string_view units_section, std::string_view donors_section);
    Ref<Dictionary> RemoveUnitsFromSquadHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                               std::string_view units_section, std::string_view name);
    Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                        std::string_view donors_section);
};

} // namespace orvanta
