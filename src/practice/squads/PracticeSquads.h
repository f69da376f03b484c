#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "features/squad/SquadMembersHelper.h"
#include "net/messages/SquadBadge.h"

namespace orvanta {

class PracticeGame;
class PracticePlayer;
enum class SquadType : int32_t;

struct PracticeMember {
    std::string Name;
    SquadMemberRole Role = SquadMemberRole::recruit; // an apprentice has applied, and is no member yet
    int32_t Donated = 0;                             // units, this week
    int32_t Since = 0;                               // the server second at which he became a member
    bool InWars = true;
    BOOST_DESCRIBE_CLASS(PracticeMember, (), (Name, Role, Donated, Since, InWars), (), ())
};

class PracticeSquad : public RefCounted {
public:
    int32_t Id = 0, Level = 1, Exp = 0, MinFame = 0;
    SquadType Type{};
    std::string Name, Description;
    SquadBadge Badge;
    std::vector<PracticeMember> Members;
    std::vector<std::string> Rejected; // names of the computer's players, who don't apply again

    PracticeMember* Find(std::string_view player);
    int32_t Count() const; // without those who have applied
    std::string Room() const { return "squad-" + std::to_string(Id); }
    BOOST_DESCRIBE_CLASS(PracticeSquad, (),
                         (Id, Level, Exp, MinFame, Type, Name, Description, Badge, Members, Rejected), (), ())
};

// The squads of the practice game, as the server saves them. The first ones come from the section "practice_squads" of
// the configuration, and are full of the computer's players.
class PracticeSquads {
public:
    explicit PracticeSquads(PracticeGame& game) : _game(game) {}

    const std::vector<Ref<PracticeSquad>>& All();
    PracticeSquad* Find(int32_t id);
    PracticeSquad* Of(std::string_view player); // none while he has only applied
    int32_t IdOf(std::string_view player);
    std::vector<std::string> MatesOf(std::string_view player); // without him
    const PracticePlayer* PlayerNamed(std::string_view name);  // a person, or one of the computer's
    bool IsComputer(std::string_view name);

    static constexpr int32_t Home = 1;   // Players of a situation with a squad begin in it.
    void Settle(PracticePlayer& player); // once
    bool Join(PracticeSquad& squad, const std::string& player, SquadMemberRole role); // false: it is full
    void Leave(std::string_view player); // The best of the others commands when the commander goes.
    PracticeSquad& Found(const std::string& commander);
    void Promote(PracticeSquad& squad, std::string_view player, SquadMemberRole role); // There is one commander.
    static bool Leads(SquadMemberRole own, SquadMemberRole other); // may change his role, or send him away
    static bool MayGive(SquadMemberRole own, SquadMemberRole role);
    static void Learn(PracticeSquad& squad, int32_t exp); // adds experience, which may raise the squad's level

    std::function<void(const PracticePlayer&)> Joined; // a person, by his own wish

    static int32_t ShareOf(const PracticePlayer& player); // percent of what his squad wins, by his command center
    // The better a member's place in his squad, the more of his fame counts for it.
    static int32_t FameOf(std::vector<int32_t> members);
    int32_t FameOf(const PracticeSquad& squad);
    Ref<Dictionary> BriefOf(const PracticeSquad& squad) const;
    Ref<Dictionary> DetailsOf(const PracticeSquad& squad);
    Ref<Dictionary> ParamsOf(const PracticePlayer& player) const;             // how he is shown beside his name
    std::function<void(const PracticeSquad&, Dictionary& details)> AddScores; // of its tournament
    std::function<void(const PracticeSquad&, Dictionary& details, int32_t tournament)> AddResults; // of a past one

private:
    void MakeFirstOnes();
    int32_t LastActivityOf(const PracticePlayer& player); // server seconds

    PracticeGame& _game;
};

} // namespace orvanta
