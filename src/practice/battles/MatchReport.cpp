/*
 * Explains in a scan's answer how the opponent was chosen. Tell derives one rule set from the
 * scan, wraps it as the single result of a nested debug record, and puts the levels and fame of
 * both sides beside it. It changes the answer and nothing else.
 */
#include "practice/battles/MatchReport.h"

#include "model/modifiers/ModifierValues.h"
#include "practice/battles/Raid.h"

namespace orvanta {

using namespace rules;

static Value Rule(std::string_view description, std::string_view parameter, const Value& value) {
    const Value condition = Record({{"params", New<List>(List{Record({{"name", parameter}, {"value", value}})})}});
    return Record({{"description", description}, {"conditions", New<List>(List{condition})}});
}

// The first case that fits wins: revenge, then a wished uid, then a wished name, and neighbours
// when none of these is there. A scan with both a revenge and a uid is therefore told as revenge.
static Value RuleSet(const Dictionary& scan, const RaidSide& attacker) {
    if (scan.Contains("revenge"))
        return Record(
            {{"name", "Revenge"}, {"rules", New<List>(List{Rule("He has attacked", "id", scan["revenge"])})}});
    for (const char* wish : {"force_uid", "force_name"}) {
        // An empty wish counts as none.
        if (!scan[wish].ToText().empty())
            return Record({{"name", "By name"}, {"rules", New<List>(List{Rule("He is asked for", wish, scan[wish])})}});
    }
    // The scan may lack this list; an empty one then takes its place, so that readers find a list
    // either way.
    const Value& last = scan["last_opponents_ids"];
    return Record(
        {{"name", "Neighbours"},
         {"rules", New<List>(List{Rule("He was not met a moment ago", "met", last.AsList() ? last : New<List>())})},
         {"orders", New<List>(List{Rule("The nearest fame", "fame", attacker.Fame())})}});
}

void MatchReport::Tell(Dictionary& answer, const Dictionary& scan, const RaidSide& attacker, const RaidSide& defender) {
    const Ref<Dictionary> levels = Record({{"center", attacker.CenterLevel()},
                                           {"center_of_opponent", defender.CenterLevel()},
                                           {"fame", attacker.Fame()},
                                           {"fame_of_opponent", defender.Fame()}});
    const Value found = Record(
        {{"name", "Practice"}, {"statName", "practice"}, {"result", Record({{"ruleSet", RuleSet(scan, attacker)}})}});
    const Value report =
        Record({{"allResults", New<List>(List{found})}, {"inputParams", Record({{"player", attacker.Name}})}});
    answer.Set("debug", Record({{"matchmaking", Record({{"serviceResult", Record({{"debug", report}})}})}}));
    answer.Set("matchmaking_stats_bag", levels);
}

} // namespace orvanta
