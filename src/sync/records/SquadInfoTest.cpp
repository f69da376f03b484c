/*
 * Checks the orders of members, the tournament list, the attacks of a war, and its results and
 * loot. The fixture sets up a game with a few items and a player "me", and registers him as the
 * current user, since the sorts read his fame and level from there. Each test builds small squads
 * by hand; the war tests share one made by AtWar.
 */
#include "sync/records/SquadInfo.h"

#include "config/ConfigConstants.h"
#include "model/rules/TestGame.h"
#include "platform/account/TestUser.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Names = std::vector<std::string>;

class SquadInfoTest : public testing::Test {
protected:
    SquadInfoTest() {
        // The fields are already built when this body runs, so `user` can be registered here.
        StaticDependenciesHolder::UserInfo = user;
        user.SetUserName("me");
        user.fame = 70;
        user.level = 9;
    }
    // The body runs before the fields are destroyed, so the global is cleared while `user` still
    // exists.
    ~SquadInfoTest() override { StaticDependenciesHolder::UserInfo.Clear(); }

    static Ref<SquadMember> Member(std::string name, int32_t fame, SquadMemberRole role = SquadMemberRole::recruit,
                                   bool separator = false) {
        auto member = New<SquadMember>();
        member->name = std::move(name);
        // Both start equal, so a test that needs a different old rank sets old_fame itself.
        member->fame = member->old_fame = fame;
        member->type = static_cast<int32_t>(role);
        member->is_separator = separator;
        return member;
    }
    static Names NamesOf(const SquadInfo::Members& members) {
        Names names;
        for (const auto& member : members) names.push_back(member->name);
        return names;
    }

    TestGame game{R"({"items": {"40105": {"level": 5, "squad_war_minerals": 1000}, "40106": {"level": 4},
                                "40101": {"level": 1, "squad_war_minerals": 10}},
                      "SquadWar": {"Rewards": {"Battle": {"Loot": {"minerals": 55}}}}})"};
    // Must stay below `game`: fields are built in the order of declaration, and the user is built
    // from the game.
    TestUser user{game};
};

TEST_F(SquadInfoTest, MembersStandByFameAndApprenticesLast) {
    const auto apprentice = SquadMemberRole::apprentice;
    SquadInfo squad;
    // Fame 5000 would put "novice" first, if apprentices did not form a group of their own.
    squad.members = {Member("novice", 5000, apprentice),
                     Member("apprentices", 0, apprentice, true),
                     Member("", 10),
                     Member("me", 1),
                     Member("b", 10),
                     Member("more", 0, SquadMemberRole::recruit, true),
                     Member("general", 200)};
    // Gives "general" the lowest old fame of the four ordinary members, behind 10, 10 and 1, so
    // his old_rank must be 4 while his present 200 makes him first.
    squad.members[6]->old_fame = 0;
    squad.SortSquadMembers();
    // "me" is recorded with fame 1 but stands second, because the sort first takes the 70 from the
    // user. The empty name comes before "b" at equal fame.
    EXPECT_EQ(NamesOf(squad.members), (Names{"general", "me", "", "b", "more", "apprentices", "novice"}));
    // It is what the player sees, not what the squad's record says.
    EXPECT_EQ(squad.GetSquadMember("me")->fame, 70);
    EXPECT_EQ(squad.GetSquadMember("general")->rank, 1);
    EXPECT_EQ(squad.GetSquadMember("general")->old_rank, 4);
    EXPECT_EQ(squad.GetOurSquadRole("a stranger"), static_cast<int32_t>(SquadMemberRole::commander));
}

TEST_F(SquadInfoTest, OtherOrders) {
    SquadInfo::Members list{Member("a", 30), Member("b", 20), Member("c", 10)};
    list[1]->online_status = true;
    list[2]->squad_units_donated_weekly = 5;
    list[2]->last_activity = -5;
    SquadInfo::SortSquadMembersListByDonate(list, false);
    // "c" leads with 5 units; "a" and "b" have the same number, so their ranks by fame, 1 and 2,
    // decide.
    EXPECT_EQ(NamesOf(list), (Names{"c", "a", "b"}));
    game.sync.Queue.UpdateServerTime(1000000);
    SquadInfo::SortSquadMembersListByActivity(list, false);
    // "b" is online and counts as active now; the -5 of "c" puts it last.
    EXPECT_EQ(NamesOf(list), (Names{"b", "a", "c"}));

    // The list reads b, a, c at this point, so the places become 3, 2 and 1.
    for (size_t i = 0; i < list.size(); ++i) list[i]->tournament_place = int32_t(3 - i);
    // Places go before scores.
    list[0]->tournament_score = 100;
    SquadInfo::SortSquadMembersByTournamentScore(list);
    // The 100 points of "b" do not help against its place 3.
    EXPECT_EQ(NamesOf(list), (Names{"c", "a", "b"}));
    // "c" loses its place, and that alone turns the whole list to scores: "b" leads with 100, and
    // "a" comes before "c" by fame, 30 against 10.
    list[0]->tournament_place.reset();
    SquadInfo::SortSquadMembersByTournamentScore(list);
    EXPECT_EQ(NamesOf(list), (Names{"b", "a", "c"}));
}

TEST_F(SquadInfoTest, TournamentMembersUseTheSquadsOwnRecords) {
    SquadInfo squad;
    squad.members = {Member("a", 30)};
    for (const char* name : {"a", "gone"}) {
        squad.tournament_members.push_back(New<TournamentSquadMember>());
        squad.tournament_members.back()->name = name;
        squad.tournament_members.back()->place_in_squad = 4;
    }
    squad.tournament_members[0]->in_squad = true;
    const SquadInfo::Members members = squad.GetSquadMembers(true);
    // Compares references: "a" must be the squad's own record, not one with equal contents.
    EXPECT_EQ(members[0], squad.members[0]);
    EXPECT_EQ(members[0]->tournament_place, 4);
    EXPECT_FALSE(members[0]->OutOfSquad());
    EXPECT_TRUE(members[1]->OutOfSquad());
    // Neither flag for the tournament view is set, so the squad's single member is returned.
    EXPECT_EQ(squad.GetSquadMembers(false).size(), 1u);
}

// Two squads; the first attacks of "a" and "b" hit "x", one after the other.
Ref<SquadInfo> AtWar() {
    auto squad = New<SquadInfo>();
    squad->name = "ours";
    for (const char* name : {"a", "b"}) {
        squad->squad_war.push_back(New<SquadWarMember>());
        squad->squad_war.back()->name = name;
        squad->squad_war.back()->opponent_1_uid = "x";
    }
    SquadWarMember &a = *squad->squad_war[0], &b = *squad->squad_war[1];
    a.opponent_1_stars = 2;
    a.opponent_1_ident = "r1";
    a.opponent_1_replay_created_at = 10;
    b.opponent_1_stars = 3;
    b.opponent_1_ident = "r2";
    b.opponent_1_replay_created_at = 20;
    squad->squad_war_enemy.push_back(New<SquadWarMember>());
    squad->squad_war_enemy.back()->name = "x";
    // Equals the better of the two attacks, 3 and not 2 + 3, so our stars are 3.
    squad->squad_war_enemy.back()->defence_status = 3;
    squad->enemy_squad = New<SquadInfo>();
    squad->enemy_squad->name = "theirs";
    squad->squad_war_state = SquadWarState::active;
    return squad;
}

TEST_F(SquadInfoTest, AttacksOfAWar) {
    const Ref<SquadInfo> squad = AtWar();
    game.model.OverridenSquadInfo = squad;
    EXPECT_EQ(squad->GetAttacksAndStateKey(), "2.active");
    EXPECT_EQ(SquadInfo::GetAttacksAndStateEmptyKey(), "0.preparing");
    const SquadInfo::Attacks& attacks = squad->GetAttacks();
    // The newest attack comes first.
    EXPECT_EQ(attacks[0]->attacker_name, "b");
    EXPECT_EQ(attacks[0]->attacker_squad_name, "ours");
    EXPECT_EQ(attacks[0]->defender_squad_name, "theirs");
    // "a" had already taken 2 stars from "x", so the 3 of "b" add 1; the earlier attack keeps its
    // 2 as new.
    EXPECT_EQ(attacks[0]->GetAttackNewStars(), 1);
    EXPECT_EQ(attacks[1]->GetAttackNewStars(), 2);
    const Ref<SquadWarMember> enemy = squad->squad_war_enemy[0];
    EXPECT_EQ(enemy->GetEnemyBestAttack()->ident, "r2");
    EXPECT_EQ(enemy->GetAttackers(), (Names{"b", "a"}));
    // "a" has already attacked "x" and may not do so again.
    EXPECT_FALSE(squad->squad_war[0]->CanAttack("x"));

    squad->squad_war[0]->ResetAttackInfo();
    // The attack of "a" is gone from its row, yet the kept list still has 2 entries; it shrinks to
    // 1 after ClearAttacks.
    EXPECT_EQ(squad->GetAttacks().size(), 2u);
    squad->ClearAttacks();
    EXPECT_EQ(squad->GetAttacks().size(), 1u);
}

TEST_F(SquadInfoTest, ResultsAndLootFollowTheRulesOfTheWar) {
    const Ref<SquadInfo> squad = AtWar();
    SquadWarMember member;
    member.cc_level = 5;
    // The version is shared by the whole program, so it is put back below. EXPECT checks carry on
    // after a failure, so a failed one does not skip that.
    const int32_t former = ConfigConstants::squad_war_version;
    ConfigConstants::squad_war_version = 1;
    // Version 1 compares stars: 3 taken from "x" against none taken from us.
    EXPECT_EQ(squad->GetSquadWarResult(), ButtleResult::Victory);
    EXPECT_EQ(member.minerals_available(), 1000);
    ConfigConstants::squad_war_version = 2;
    // Version 2 ignores those stars; no status has been set yet, hence the draw.
    EXPECT_EQ(squad->GetSquadWarResult(), ButtleResult::Draw);
    squad->SquadWarStatus = SquadWarResultStatus::LOST;
    EXPECT_EQ(squad->GetSquadWarResult(), ButtleResult::Defeated);
    // In version 2 the loot setting of 55 applies to the 1000 of the level 5 item: 55 percent of
    // it is 550.
    EXPECT_EQ(member.minerals_available(), 550);
    ConfigConstants::squad_war_version = former;

    // The member's item says another level.
    member.cc_level = 6;
    // None of the three items has level 6; the expected code is that of the level 1 item.
    EXPECT_EQ(member.GetCommandCenterCode(), "40101");
    member.attacks_count = 99;
    // More attacks than allowed must give 0, not a negative number.
    EXPECT_EQ(member.attacks_left(), 0);
}

} // namespace
} // namespace orvanta
