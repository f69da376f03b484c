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
    // An apprentice has applied, and is no member yet.
    SquadMemberRole Role = SquadMemberRole::recruit;
    // Counts the units of this week.
    int32_t Donated = 0;
    // Counts server seconds.
    int32_t LastActivity = 0;
    bool InWars = true;
    BOOST_DESCRIBE_CLASS(PracticeMember, (), (Name, Role, Donated, LastActivity, InWars), (), ())
};

class PracticeSquad : public RefCounted {
public:
    int32_t Id = 0, Level = 1, Exp = 0, MinFame = 0;
    SquadType Type{};
    std::string Name, Description;
    SquadBadge Badge;
    std::vector<PracticeMember> Members;

    PracticeMember* Find(std::string_view player);
    // Leaves out those who have applied.
    int32_t Count() const;
    std::string Room() const { return "squad-" + std::to_string(Id); }
    BOOST_DESCRIBE_CLASS(PracticeSquad, (), (Id, Level, Exp, MinFame, Type, Name, Description, Badge, Members), (), ())
};

// The squads of the practice game, as the server saves them. The first ones come from the section "practice_squads" of
// the configuration, and are full of the computer's players.
class PracticeSquads {
public:
    explicit PracticeSquads(PracticeGame& game) : _game(game) {}

    const std::vector<Ref<PracticeSquad>>& All();
    PracticeSquad* Find(int32_t id);
    // Gives none while he has only applied.
    PracticeSquad* Of(std::string_view player);
    int32_t IdOf(std::string_view player);
    // Leaves him out.
    std::vector<std::string> MatesOf(std::string_view player);
    // Finds those of the computer, too.
    const PracticePlayer* PlayerNamed(std::string_view name);
    bool IsComputer(std::string_view name);

    // Settles him once, in the squad that his situation names.
    void Settle(PracticePlayer& player);
    // Gives false when it is full.
    bool Join(PracticeSquad& squad, const std::string& player, SquadMemberRole role);
    void Leave(std::string_view player); // The best of the others commands when the commander goes.
    PracticeSquad& Found(const std::string& commander);
    // Tells whether the first may change the other's role, or send him away.
    void Promote(PracticeSquad& squad, std::string_view player, SquadMemberRole role); // There is one commander.
    static bool Leads(SquadMemberRole own, SquadMemberRole other);
    static bool MayGive(SquadMemberRole own, SquadMemberRole role);
    static void Learn(PracticeSquad& squad, int32_t exp); // It may reach higher levels.

    Ref<Dictionary> BriefOf(const PracticeSquad& squad) const;
    Ref<Dictionary> DetailsOf(const PracticeSquad& squad);
    std::function<void(const PracticeSquad&, Dictionary& details)> AddScores;
    // Adds those of a past tournament.
    std::function<void(const PracticeSquad&, Dictionary& details, int32_t tournament)> AddResults;

private:
    void MakeFirstOnes();

    PracticeGame& _game;
};

} // namespace orvanta
