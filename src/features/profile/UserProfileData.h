#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Value.h"
#include "features/pass/OrvantaPassHelper.h"

namespace orvanta {

class HeroData;
class ProfileArmyData;
class ProfileCommandCenterViewModel;
class QuestDetails;
class SquadBasicInfo;
class SquadInfo;
class UserParams;

enum class UserProfileRewardType : int32_t {
    None = 0,
    Fame = 1,
    TournamentScore = 2,
    BestPlace = 3,
    LastTournamentPlace = 4,
    SeasonMedals = 5,
    YearsInGame = 6,
    WinsCount = 7,
    WarsCount = 8,
    DiplomacyStatus = 9,
    TopTournamentPlace = 10
};
BOOST_DESCRIBE_ENUM(UserProfileRewardType, None, Fame, TournamentScore, BestPlace, LastTournamentPlace, SeasonMedals,
                    YearsInGame, WinsCount, WarsCount, DiplomacyStatus, TopTournamentPlace)

class ProfileMedal : public RefCounted, public IScrollItemData { // a medal, and the counters on and below it
public:
    UserProfileRewardType RewardType{};
    std::string IconId, XCount, CenterIconCounter, LowerIconCounter, BottomCounter;
    std::string Name() const override { return {}; }
};

struct SquadStats { // what a member does for his squad
    bool LoyaltyEnabled = false;
    int32_t loyalty = 0, fame_investment = 0;
};

class UserProfileData : public RefCounted, public IScrollItemData { // what anybody may know of a player
public:
    using Army = std::vector<Ref<ProfileArmyData>>;
    UserProfileData();
    ~UserProfileData() override;

    std::string name;
    int32_t level = 0, cc_level = 0;
    bool is_local_player = false;
    int32_t current_rank = 0, current_fame = 0, best_rank = 0, best_fame = 0;
    int32_t elite_fame = 0, elite_old_fame = 0, elite_fame_last_added = 0, elite_fame_place = 0;
    int32_t last_activity = 0; // server seconds
    Ref<UserParams> user_params;
    Ref<SquadBasicInfo> squad_info; // none: he is in no squad
    Ref<SquadInfo> Squad;           // none until it is loaded
    Army army_info, perks_info, heroes_info, ship_info;
    std::vector<Ref<HeroData>> HeroesFullInfo;
    std::optional<SquadStats> squadStats;
    std::vector<Ref<ProfileMedal>> TournamentData;
    std::vector<Ref<QuestDetails>> achievements_info;
    int32_t CurrentAchievementsStars = 0, TotalAchievementsStars = 0;
    int64_t at = 0;       // valid until this server second
    Ref<Dictionary> Data; // his world, as far as it was sent

    // The profile's window fills these.
    bool ShowViewSquadButton = true, InviteToSquadButtonIsAvailable = false;
    bool DonateTokensUnavailable = true;
    int32_t YouHavePassTokenCount = 0;
    std::optional<orvanta::CanDonatePassToken> CanDonatePassToken;
    Ref<ProfileCommandCenterViewModel> CommandCenterViewModel;

    std::string Name() const override { return name; }
    std::string GetDisplayName() const;
};

} // namespace orvanta
