#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "features/profile/DiplomacyRanks.h"
#include "features/profile/UserProfileData.h"

namespace orvanta {

class QueueResponseSignal;
class SignalBus;
class UnlockersActivityChangedSignal;
class UnlockersHelper;
struct Vector4;

// Asks the server for the profiles of players, and keeps each for ten minutes. A profile is known by the player's name,
// or by his id when he has none.
class UserProfileHelper {
public:
    static constexpr int32_t PROFILE_VALID_CASH_INTERVAL = 600; // seconds

    UserProfileHelper(SignalBus& signalBus, UnlockersHelper& unlockersHelper);
    void Initialize();
    void Dispose();

    Event<const std::string&> ProfileReceivedEvent; // its key; "": there was no request
    void RequestUserProfile(const std::string& userName, const std::string& userUid);
    void ResetProfile(const std::string& userName, const std::string& userUid);
    Ref<UserProfileData> ProfileOf(const std::string& key) const; // or none
    static const std::string& FetchKey(const std::string& name, const std::string& uid) {
        return name.empty() ? uid : name;
    }

    static Ref<UserProfileData> GetUserProfileData(const std::string& key, const Ref<Dictionary>& world);
    static std::vector<Ref<ProfileArmyData>> GetProfileDronesItems(); // of the world in use

    // The rank at the embassy (UserProfileHelper.Diplomacy.cpp)
    static DiplomacyRanks GetDiplomacyRank(); // of the world in use
    static DiplomacyRanks GetDiplomacyRank(int32_t points);
    static std::string GetDiplomacyRankName(DiplomacyRanks rank);
    static std::string GetDiplomacyRanksIconId(DiplomacyRanks rank); // "" for none

    // Tournaments and medals
    static std::string GetTournamentPlaceIconId(int32_t place);
    static std::string GetTournamentName(int32_t tournamentId);
    static std::string GetTournamentRewardDescription(UserProfileRewardType type);
    static Vector4 GetMedalIconOffset(std::string_view iconId);

private:
    bool IsProfileValid(const std::string& key) const;
    void OnQueueResponse(const QueueResponseSignal& signal);
    void ForgetOurs();
    void OnUnlockersActivityChanged(const UnlockersActivityChangedSignal&) { ForgetOurs(); }

    SignalBus& _signalBus;
    OrderedMap<std::string, Ref<UserProfileData>> _profiles;
};

} // namespace orvanta
