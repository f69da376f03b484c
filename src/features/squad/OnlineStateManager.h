#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace orvanta {

// What others may see and change of a player: numbers under section and key. Our own changes count at once, as patches
// under a token, until the server has confirmed or refused what was done under that token.
class OnlineAndVersion : public RefCounted {
public:
    static constexpr int32_t TOKEN_LENGTH = 8;
    using Units = OrderedMap<std::string, int32_t>; // by code

    Ref<Dictionary> online; // as last received; none before that
    int32_t online_version = 0;
    std::string name;

    // With the patches; without a state they count for nothing
    int32_t ReadOnlineState(std::string_view p1, std::string_view p2, int32_t defaultValue) const;
    std::string ReadOnlineStateString(std::string_view p1, std::string_view p2, std::string_view defaultValue) const;
    Dictionary* ReadOnlineSection(std::string_view p1) const; // as received

    // From now on the value reads as `patchValue`. An empty token makes a new one, which is returned.
    std::string PatchOnlineState(std::string_view p1, std::string_view p2, int32_t patchValue, std::string token = {});
    void ResetPatch(std::string_view token);
    void ClearPatch();
    void SetResetPatches() { _resetPatchesOnNextOnlineUpdate = true; }
    void ResetPatchesIfNeeded();
    bool HasPatchOf(std::string_view token, std::string_view section) const;
    static std::string GenerateToken();

    bool IsLiveReplayAvailableForSection(std::string_view section) const;

    // His request for units, from his squad or for the squad war
    int32_t OurSquadLimit(bool squadWar) const; // 0 for other players
    int32_t GetTotalLimit(bool squadWar) const;
    int32_t GetLimitLeft(bool squadWar) const;
    int32_t GetUserUnitsToDonateLeft(std::string_view userName, bool squadWar) const;
    int32_t GetUserUnitsToDonated(std::string_view userName, bool squadWar) const;
    static int32_t GetUserUnitsMax(bool squadWar);
    Units GetUnits(bool squadWar) const;
    Units GetUnitsTotransfer(std::string_view section) const; // received things that wait to be collected
    int32_t GetSpecialEventCode() const { return ReadOnlineState("sednts", "evc", 0); }

private:
    using Section = std::map<std::string, int32_t, std::less<>>;
    using Patch = std::map<std::string, Section, std::less<>>; // differences

    void UpdateFullPatch();
    Units CountsIn(std::string_view section) const;

    std::map<std::string, Patch, std::less<>> _patches; // by token
    Patch _fullPatch;
    bool _resetPatchesOnNextOnlineUpdate = false;
};

class InstantReplayData : public RefCounted { // a live battle that can be watched
public:
    std::string Attacker, Defender, Ident;
    int32_t EndTS = 0; // server seconds
};

class OnlineStateManager { // the states of all players that we have heard of
public:
    static OnlineStateManager& Instance() {
        static OnlineStateManager instance;
        return instance;
    }

    Ref<OnlineAndVersion> GetOnline(std::string_view name) const; // none: unknown
    Ref<OnlineAndVersion> GetOnlineByNameOrUid(std::string_view name, std::string_view uid) const;
    Ref<OnlineAndVersion> OurRecord() const;
    // A new session hears all states anew. An odd one could otherwise stay for ever, by its version.
    void Forget();
    void UpdateOnlineState(std::string_view onlineName, Ref<Dictionary> onlineState, int32_t onlineVersion, bool force);

    int32_t ReadOnlineState(std::string_view uid, std::string_view p1, std::string_view p2, int32_t defaultValue) const;
    int32_t ReadOnlineStateAllUids(std::string_view p1, std::string_view p2) const; // the sum
    std::string PatchOnlineState(std::string_view uid, std::string_view p1, std::string_view p2, int32_t patchValue,
                                 std::string token);
    void ResetPatch(std::string_view name, std::string_view token);
    void ClearPatch();
    void SetResetPatches(); // with the next state of each player: the answers may never come
    bool HasDonatedUnitsSectionInPatch(std::string_view name, std::string_view token) const;
    static std::string ToSecondary(std::string_view token) { return std::string(token) + '&'; }

    // Told once a frame
    Event<const std::string&> OnlineChanged; // whose
    Event<> NotifyOnlineChecked;             // after all of them
    bool Dirty = false;
    void SetDirty(std::string_view uid);
    void NotifyIfDirty();

    // Live battles
    static bool IsAttackerSection(std::string_view section);
    static std::string_view GetLiveBattleSection(bool squadwar, bool attacker, bool campaign);
    std::string GetLiveBattleSectionForUid(std::string_view name, std::string_view uid) const; // "": none
    Ref<InstantReplayData> GetInstantReplaySubscribeData(std::string_view subscriberName,
                                                         std::string_view subscriberUid,
                                                         std::string_view section) const;
    Ref<InstantReplayData> GetInstantReplaySquadwarData(std::string_view name, std::string_view uid) const;
    bool IsLiveReplaySquadwarAvailableForAttacker(std::string_view name, std::string_view uid) const;
    bool IsLiveReplaySquadwarAvailableForDefender(std::string_view name, std::string_view uid) const;
    bool IsSquadwarLiveReplayAvailable(std::string_view name, std::string_view uid) const;
    bool IsLiveReplayAvailableForDefender(std::string_view name, std::string_view uid) const;
    bool IsAnyLiveReplayAvailable(std::string_view name, std::string_view uid) const;

    // Unit donations
    static int32_t GetOneUserDonateLimit();
    int32_t GetUnitsOfTypeCount(std::string_view uid, bool squadWar, int32_t unitClassId, int32_t defaultValue) const;
    // Takes room in a request before the server has answered; gives the token, "" when it does not fit.
    std::string ReserveDonateUnit(std::string_view donor_name, std::string_view recipient_name,
                                  std::string_view recipient_uid, int32_t unit_code, int32_t unit_limit,
                                  std::string_view limits_section, std::string_view units_section,
                                  std::string_view donors_section);

    // What the rules do; each gives none or an error. A section that is not used is empty.
    Ref<Dictionary> DonateToRecipientHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                            std::string_view units_section, std::string_view donors_section);
    Ref<Dictionary> RemoveUnitsFromSquadHelper(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                               std::string_view units_section, std::string_view name);
    Ref<Dictionary> UpdateDonateRequest(Dictionary& params, Dictionary& cmd, std::string_view limits_section,
                                        std::string_view donors_section);

private:
    std::map<std::string, Ref<OnlineAndVersion>, std::less<>> _onlines;
    std::vector<std::string> _uidsChanged;
};

} // namespace orvanta
