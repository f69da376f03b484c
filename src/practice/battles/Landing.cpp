/*
 * Chooses where an army lands and turns a unit's number in the landing order into a cell at the
 * edge of the map. For rates twenty strips, five on each of the four sides, by the threat of the
 * defender's guns, and keeps the most or the least threatened one as the plan wants; a scattered
 * landing needs no rating.
 */
#include "practice/battles/Landing.h"

#include "battle/paths/MapGeometry.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/battles/Raid.h"

namespace orvanta {

using rules::Int;

// How much the guns do to whoever walks in from there: the nearer one is, the more of its damage counts.
static double ThreatAt(const Raid& raid, const Dictionary& config, const Landing& landing) {
    // The threat is measured this many cells inland from the middle of the strip: upwards from the
    // low border, downwards from the high one.
    constexpr int32_t wayIn = 7;
    auto [x, y] = landing.CellOf(0);
    (landing.IsOnX ? y : x) += landing.IsLow ? wayIn : -wayIn;
    double threat = 0;
    for (const auto& [id, value] : *(*raid.Defender.World)["map"].AsDictionary()) {
        const Dictionary& object = *value.AsDictionary();
        const Value* found = FindPath(&config, {"items", object["code"].ToText()});
        const Dictionary* item = found ? found->AsDictionary() : nullptr;
        if (!item || Int(*item, "Damage", 0) <= 0 || Int(*item, "Width", 0) < 2) continue;
        const double away = std::hypot(Int(object, "x", 0) - x, Int(object, "y", 0) - y);
        // The 25 keeps the divisor above zero and tames guns that are very near: one on the cell
        // itself counts with 1/25 of its rate, one five cells away with 1/50.
        threat += double(Int(*item, "Damage", 0)) / Int(*item, "AttackSpeed", 1000) / (away * away + 25);
    }
    return threat;
}

// By the hitpoints for the room that they take.
static std::vector<std::string> ToughestFirst(const Dictionary& world, const Dictionary& config) {
    std::vector<std::string> codes;
    for (const auto& [code, count] : *world["army"].AsDictionary()) codes.emplace_back(code);
    // 400 hitpoints in 5 places give 80 and go before 70 in one place. Codes that the config
    // doesn't know rate 0 and come last.
    std::ranges::stable_sort(codes, std::greater(), [&](const std::string& code) {
        const Value* unit = FindPath(&config, {"units", code});
        return unit ? double(Int(*unit->AsDictionary(), "Hitpoints", 0)) /
                          std::max(Int(*unit->AsDictionary(), "HousingSpace", 1), 1)
                    : 0;
    });
    return codes;
}

Landing Landing::For(const Raid& raid, const Dictionary& config, Plan plan) {
    if (plan == Plan::Scatter) return {.IsAllAround = true, .Width = 31, .Interval = 700};
    std::optional<Landing> best;
    double mostWanted = 0;
    for (int32_t side = 0; side < 4; ++side) {
        for (int32_t middle = -12; middle <= 12; middle += 6) {
            const Landing one{.IsLow = side % 2 == 0, .IsOnX = side < 2, .Middle = middle, .Width = 7, .Interval = 150};
            const double wanted = ThreatAt(raid, config, one) * (plan == Plan::Storm ? 1 : -1);
            // BackDoor's ratings are negative, so without the test of best the initial 0 would
            // beat them all. On a tie the earlier strip stays.
            if (best && wanted <= mostWanted) continue;
            best = one;
            mostWanted = wanted;
        }
    }
    best->Order = ToughestFirst(*raid.Attacker.World, config);
    return *best;
}

Landing Landing::Any(int32_t number) {
    return {.IsLow = number % 2 == 0, .IsOnX = number % 4 < 2};
}

std::pair<int32_t, int32_t> Landing::CellOf(int32_t number) const {
    if (IsAllAround) {
        Landing side = Any(number);
        side.Width = Width;
        // The sides take turns, so each has its own count: unit 9 goes to side 1 as number 2
        // there.
        return side.CellOf(number / 4);
    }
    const int32_t edge = IsLow ? MapGeometry::GetLowerDeployableBorder() : MapGeometry::GetHighDeployableBorder() - 1;
    // Steps of five spread neighbours out: a Width of 7 gives 0, -2, 3, 1, -1, -3, 2 around the
    // middle, then starts again. Each cell gets its turn only while Width is no multiple of 5.
    const int32_t along = Middle + (number * 5 + Width / 2) % Width - Width / 2;
    return IsOnX ? std::pair(along, edge) : std::pair(edge, along);
}

} // namespace orvanta
