/*
 * Takes each special event of the config through two appointments. Plan enters the counting for
 * the moment when decorating ends; its handler enters the gifts for a little later and plans
 * again. GiveGifts then weighs the trees of a player's squad with LevelOfTree and sends what they
 * have earned in one letter. The end of the holiday travels along as Agreed, because the players'
 * worlds are compared with it.
 */
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/PassRewardType.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {
namespace {

using rules::Int;

// When nobody can decorate his holiday tree any more, and all that was done in time is known, the trees of each squad
// are counted. They bring gifts to all who have decorated one.
class PracticeHoliday : public PracticeFeature {
public:
    explicit PracticeHoliday(const Server& server) : _game(server.Game) {
        _game.Agenda().On(counting, [this](const PracticeAppointment& holiday) {
            // The key and the end are handed on, so the gifts still concern the holiday just
            // counted after Plan has entered the next.
            _game.Agenda().Add(holiday.At + PracticeGame::WayOfCommand, gifts, holiday.Key, holiday.Agreed);
            Plan();
        });
        _game.Agenda().On(gifts, [this](const PracticeAppointment& holiday) {
            for (const auto& [uid, player] : _game.State().Players) GiveGifts(*player, rules::Int(holiday.Agreed));
        });
        Plan();
    }

private:
    // In the agenda
    static constexpr const char *counting = "counting of holiday trees", *gifts = "gifts of holiday trees";
    void Plan();
    int32_t LevelOfTree(const PracticePlayer& player, int32_t end); // 0: he has none in the holiday that ends then
    void GiveGifts(PracticePlayer& player, int32_t end);

    PracticeGame& _game;
};

// Each holiday comes every week, and its trees know it by its end.
void PracticeHoliday::Plan() {
    for (const auto& [code, value] : *(*_game.Content().Config())["special_events"].AsDictionary()) {
        const Dictionary& event = *value.AsDictionary();
        const int32_t decorated = Int(event, "AvailableToUserEnd");
        const auto at = static_cast<int32_t>(PracticeConfig::NextOf(decorated, _game.NowMilliseconds() / 1000));
        // Plan runs at the start and after each counting, so a counting already entered is left
        // alone. The end moves by as much as the decorating: with AvailableToUserEnd 1000, EndDate
        // 1500 and at 605800, the agreed end is 606300.
        if (!_game.Agenda().Find(counting, code))
            _game.Agenda().Add(at, counting, std::string(code), Int(event, "EndDate") + at - decorated);
    }
}

// The computer's players like the holiday.
int32_t PracticeHoliday::LevelOfTree(const PracticePlayer& player, int32_t end) {
    // The level is 3, 4 or 5 and follows from the name: low bits of 10 leave 1 after % 3, which
    // makes 4.
    if (_game.Squads().IsComputer(player.Name)) return 3 + (Strings::Hash(player.Name) & 0xffff) % 3;
    const auto event = [&](const char* key) {
        return DictionaryUtils::Get(*player.World, "special_event", "data", key);
    };
    if (event("ends_at") != end) return 0;
    // The tree stands in the world's map under its object_id, and its code leads to the level in
    // the config. An item without a level counts as 0.
    const int32_t code = DictionaryUtils::Get(*player.World, "map", std::to_string(event("object_id")), "code");
    const Value* level = FindPath(_game.Content().Config().get(), {"items", std::to_string(code), "level"});
    return level ? level->ToInt() : 0;
}

void PracticeHoliday::GiveGifts(PracticePlayer& player, int32_t end) {
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    if (!squad || LevelOfTree(player, end) < 2) return;
    std::vector<int32_t> trees;
    // An apprentice may receive gifts for his own tree, but adds a 0 here, so he helps to reach no
    // gift that asks for a level above 0.
    for (const PracticeMember& member : squad->Members)
        if (const PracticePlayer* mate = _game.Squads().PlayerNamed(member.Name))
            trees.push_back(member.Role == SquadMemberRole::apprentice ? 0 : LevelOfTree(*mate, end));
    const int32_t center = DictionaryUtils::Get(*player.World, "user", "upgrades", "40100");
    std::string rewards;
    for (const auto& [number, value] : *(*_game.Content().Config())["christmas_tree_squad_reward"].AsDictionary()) {
        const Dictionary& gift = *value.AsDictionary();
        const auto isHighEnough = [&](int32_t level) { return level >= Int(gift, "ObjectLevel"); };
        // Every gift that is reached is added, not just the best. With trees of 3, 5, 0 and 4, a
        // gift for two trees of level 4 is given, one for three is not.
        if (std::ranges::count_if(trees, isHighEnough) < Int(gift, "PlayersCount")) continue;
        const List &types = *gift["RewardType"].AsList(), &counts = *gift["RewardValue"].AsList();
        // Types and values belong together by index, so RewardValue needs at least as many entries
        // as RewardType.
        for (int32_t i = 0; i < types.Count(); ++i) {
            const auto type = static_cast<PassRewardType>(rules::Int(types[i]));
            const int32_t count = ConfigSearchHelper::GrownCount(type, rules::Int(counts[i]), center);
            rewards += (rewards.empty() ? "" : ", ") + std::string(boost::describe::enum_to_string(type, "")) + " " +
                       std::to_string(count);
        }
    }
    if (!rewards.empty()) PracticeLetters(_game, player).AddRewards(rewards, "gts_form_title", "practice_squad_trees");
}

const PracticeFeature::Registered<PracticeHoliday> feature;

} // namespace
} // namespace orvanta
