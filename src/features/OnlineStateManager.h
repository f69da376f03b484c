#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OnlineAndVersion : public RefCounted { // what others see of a player
public:
    Ref<Dictionary> online;
    int32_t online_version = 0;
    int32_t ReadOnlineState(std::string_view p1, std::string_view p2, int32_t defaultValue);

    // His request for units
    int32_t GetTotalLimit(bool squadWar);
    int32_t GetLimitLeft(bool squadWar);
    int32_t GetUserUnitsToDonateLeft(std::string_view userName, bool squadWar);
    int32_t GetUserUnitsToDonated(std::string_view userName, bool squadWar);
    static int32_t GetUserUnitsMax(bool squadWar);
    int32_t GetSpecialEventCode();
};

class InstantReplayData : public RefCounted { // a live battle that can be watched
public:
    std::string Attacker, Defender, Ident;
    int32_t EndTS = 0; // server seconds
};

class OnlineStateManager {
public:
    static OnlineStateManager& Instance() {
        static OnlineStateManager instance;
        return instance;
    }

    Ref<OnlineAndVersion> GetOnline(std::string_view name); // none: unknown
    Ref<OnlineAndVersion> GetOnlineByNameOrUid(std::string_view name, std::string_view uid);
    void UpdateOnlineState(std::string_view onlineName, Ref<Dictionary> onlineState, int32_t onlineVersion, bool force);
    bool IsAnyLiveReplayAvailable(std::string_view name, std::string_view uid);
    bool IsLiveReplayAvailableForDefender(std::string_view name, std::string_view uid);
    Ref<InstantReplayData> GetInstantReplaySquadwarData(std::string_view name, std::string_view uid);

    // The local parts of unit donations; each gives none or an error. A section that is not used is empty.
    Ref<Dictionary> DonateToRecipientHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                            std::string_view units_section, std::string_view donors_section);
    Ref<Dictionary> RemoveUnitsFromSquadHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                               std::string_view units_section, std::string_view name);
    Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                        std::string_view donors_section);
};

} // namespace orvanta
