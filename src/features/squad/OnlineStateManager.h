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
    using Units = OrderedMap<std::string, int32_t>;

    // Is the state as last received, and none before that.
    Ref<Dictionary> online;
    int32_t online_version = 0;
    std::string name;

    // With the patches; without a state they count for nothing
    int32_t ReadOnlineState(std::string_view p1, std::string_view p2, int32_t defaultValue) const;
    std::string ReadOnlineStateString(std::string_view p1, std::string_view p2, std::string_view defaultValue) const;
    // Gives the section as received.
    Dictionary* ReadOnlineSection(std::string_view p1) const;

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
    // Gives 0 for other players.
    int32_t OurSquadLimit(bool squadWar) const;
    int32_t GetTotalLimit(bool squadWar) const;
    int32_t GetLimitLeft(bool squadWar) const;
    int32_t GetUserUnitsToDonateLeft(std::string_view userName, bool squadWar) const;
    int32_t GetUserUnitsToDonated(std::string_view userName, bool squadWar) const;
    static int32_t GetUserUnitsMax(bool squadWar);
    Units GetUnits(bool squadWar) const;
    // Gives received things that wait to be collected.
    Units GetUnitsTotransfer(std::string_view section) const;
    int32_t GetSpecialEventCode() const { return ReadOnlineState("sednts", "evc", 0); }

private:
    using Section = std::map<std::string, int32_t, std::less<>>;
    // Holds differences.
    using Patch = std::map<std::string, Section, std::less<>>;

    void UpdateFullPatch();
    Units CountsIn(std::string_view section) const;

    // They stand by token.
    std::map<std::string, Patch, std::less<>> _patches;
    Patch _fullPatch;
    bool _resetPatchesOnNextOnlineUpdate = false;
};

class InstantReplayData : public RefCounted {
public:
    std::string Attacker, Defender, Ident;
    // Counts server seconds.
    int32_t EndTS = 0;
};

// Holds the states of all players that we have heard of.
class OnlineStateManager {
public:
    static OnlineStateManager& Instance() {
        static OnlineStateManager instance;
        return instance;
    }

    // Gives none when the player is unknown.
    Ref<OnlineAndVersion> GetOnline(std::string_view name) const;
    Ref<OnlineAndVersion> GetOnlineByNameOrUid(std::string_view name, std::string_view uid) const;
    Ref<OnlineAndVersion> OurRecord() const;
    // A new session hears all states anew. An odd one could otherwise stay for ever, by its version.
    void Forget();
    void UpdateOnlineState(std::string_view onlineName, Ref<Dictionary> onlineState, int32_t onlineVersion, bool force);

    int32_t ReadOnlineState(std::string_view uid, std::string_view p1, std::string_view p2, int32_t defaultValue) const;
    int32_t ReadOnlineStateAllUids(std::string_view p1, std::string_view p2) const;
    std::string PatchOnlineState(std::string_view uid, std::string_view p1, std::string_view p2, int32_t patchValue,
                                 std::string token);
    void ResetPatch(std::string_view name, std::string_view token);
    void ClearPatch();
    // They go with the next state of each player, as the answers may never come.
    void SetResetPatches();
    bool HasDonatedUnitsSectionInPatch(std::string_view name, std::string_view token) const;
    static std::string ToSecondary(std::string_view token) { return std::string(token) + '&'; }

    // Told once a frame
    Event<const std::string&> OnlineChanged;
    // Fires after all of them.
    Event<> NotifyOnlineChecked;
    bool Dirty = false;
    void SetDirty(std::string_view uid);
    void NotifyIfDirty();

    // Live battles
    static bool IsAttackerSection(std::string_view section);
    static std::string_view GetLiveBattleSection(bool squadwar, bool attacker, bool campaign);
    // Gives "" when there is none.
    std::string GetLiveBattleSectionForUid(std::string_view name, std::string_view uid) const;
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
