// What cards and statues say must change what happens in a fight. Each is worn here by whom it is for, at his first and
// at his last level, with the values that the scripts make of it.
#include "battle/combat/TestArena.h"
#include "battle/combat/UnitParams.h"
#include "battle/paths/MapGeometry.h"
#include "battle/paths/UnitPath.h"
#include "model/modifiers/ModifierValues.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {
namespace {

using rules::Int;

// One measurement of a wearer. Fields that don't apply to him stay 0: a tower has no Speed,
// AtWall, Stutter or Shelter, and a perk deals no blows at all. As the numbers share one type, a
// promise can point to whichever of them its card changes.
struct Deeds { // Hits are counted in lost hit points, and only the first blow is dealt.
    int32_t Hitpoints = 0, Damage = 0;
    int32_t ShotsAMinute = 0, ShotsInAll = 0, Reach = 0, Width = 0, Speed = 0;
    int32_t Beside = 0, TwoBeside = 0; // hits on who stands one and two cells from the target
    int32_t AtWall = 0;
    int32_t Stutter = 0;     // for how many milliseconds a tower that was hit doesn't shoot
    int32_t Shelter = 0;     // what a friend near him and one seven cells away are spared, in percent
    std::set<int32_t> Calls; // classes that may come to the map by his deeds
};

// Asks the scripts for a wearer's values with or without a card, builds him from them in the
// arena, lets him strike and notes the outcome. A test then compares two such notes.
class Cards : public TestArena {
protected:
    // The path map is kept by UnitPath itself and was made from this fixture's ground, so it is
    // dropped here, before the grids are destroyed.
    ~Cards() override { UnitPath::Reset(); }

    const Dictionary& Section(std::string_view name) const { return *(*config.Sections())[name].AsDictionary(); }

    // The section decides how a card is worn: a hero has it as his skin, an item as a module, a
    // unit as an active card. Without a card, hero and unit are asked for with code 0, while an
    // item gets no module.
    Ref<Dictionary> Values(ConfigSections section, int32_t code, const Dictionary* card = nullptr) {
        const int32_t cardCode = card ? Int(*card, "code") : 0;
        Ref<MapObjectValueRequest> request = New<MapObjectValueRequest>();
        if (section == ConfigSections::heroes) {
            const auto hero = New<HeroValueRequest>();
            hero->SkinCode = cardCode;
            request = hero;
        }
        request->ConfigSection = section;
        request->Code = code;
        if (section == ConfigSections::items && card) request->ModulesCodes = {cardCode};
        if (section == ConfigSections::units) request->ActiveCardsCodes = std::vector<int32_t>{cardCode};
        return functions.GetConfig(*request);
    }

    Deeds DeedsOf(const Ref<Dictionary>& values) {
        // The makers of objects take bare lines, so the outer braces are cut off: {"a":1} becomes
        // "a":1.
        const std::string json = Json::Write(values), lines = json.substr(1, json.size() - 2),
                          className = (*values)["battle_class_name"].ToText();
        // Whatever isn't a unit is placed as a tower and shoots at attackers; a unit is placed as
        // an attacker and strikes defenders.
        const bool defends = !ClassInfo::Named(className)->IsA(ClassInfo::Of<Unit>());
        auto& actor =
            defends ? Tower(className, {0, 0}, lines) : Create<AttackerBattleMapObject>(className, {0, 0}, lines);
        Deeds deeds{.Hitpoints = actor.HPMax(),
                    .Damage = std::abs(actor.Damage()),
                    .ShotsInAll = actor.AttacksBeforeDie(),
                    .Reach = actor.AttackRange(),
                    .Width = actor.SplashRadius()};
        // The pause is in milliseconds: 1000 and 500 make 1500, which gives 40 shots a minute.
        // Without a pause the field stays 0, which also avoids dividing by zero.
        if (const int32_t pause = actor.AttackSpeed() + actor.AttackDelay()) deeds.ShotsAMinute = 60000 / pause;
        // Children come as codes of units at some level. They are noted by class, as the promises
        // list them, and several of one class count once.
        for (const UnitParams& child : actor.GetChildrenParams())
            deeds.Calls.insert(Int(*game.queries.GetConfigAllUnitsByCode(child.UnitCode), "class_id"));
        // A perk is judged by its numbers and by whom it calls, so nothing below is measured for
        // it.
        if (dynamic_cast<Perk*>(&actor)) return deeds;

        // Target and splash point must both be set before the attack, or the blow would go by
        // those of the previous one.
        const auto hit = [&](MapObject& target) {
            actor.SetTarget(&target);
            actor.SetNewSplashCoord(target.Position());
            actor.Attack(start);
        };
        // The victim flies if the actor can't aim at the ground, so that there is something to
        // hit. Its many hit points keep it alive, so that the loss shows the whole blow.
        const std::string victim =
            R"("Hitpoints": 100000, "IsFlying": )" + std::string(actor.ItemInt("GroundTargets") ? "false" : "true");
        Unit* victims[3];
        // They stand in one row at 3, 4 and 5, so the second is one cell from the target and the
        // third two.
        for (int32_t i = 0; i < 3; ++i)
            victims[i] = defends ? &Attacker({3 + i, 0}, victim) : &Defender({3 + i, 0}, victim);
        hit(*victims[0]);
        deeds.Beside = Lost({victims[1]})[0];
        deeds.TwoBeside = Lost({victims[2]})[0];
        // The victims leave the field before the hero is measured further, so that they play no
        // part in it.
        for (Unit* unit : victims) unit->SetIsDeployed(false);
        if (defends) return deeds;

        auto& hero = dynamic_cast<Unit&>(actor);
        deeds.Speed = hero.MoveSpeed();
        hero.SetIsDeployed(true);
        // Out of 100 damage, what doesn't arrive is the percentage spared. If the friend at five
        // cells takes 80 and the one at seven takes 100, the sum is 20; a shelter that reaches
        // both gives 40. So a wider reach counts as well as a stronger one.
        for (const int32_t cells : {5, 7}) deeds.Shelter += 100 - hero.GetDamageAfterResist(&Attacker({cells, 0}), 100);
        UnitPath::CreatePathMap(hero.Code(), ground, hero.Code(), /*range=*/1, /*wallsAreWalkable=*/false);
        const auto building = [&](std::string_view kind) -> BattleMapObject& {
            auto& made = Create<BattleMapObject>(kind, {0, 3}, R"("Hitpoints": 100000, "Width": 1, "Height": 1)");
            // The grid counts from 0 but the map from its offset: with an offset of -5, cell (0,
            // 3) lies at (5, 8). The second building takes the place of the first in the grid.
            byCell(-MapGeometry::MapOffset, 3 - MapGeometry::MapOffset) = &made;
            hit(made);
            return made;
        };
        deeds.AtWall = Lost({&building("WallMapObject")})[0];
        // A tower that was never stopped may have a time before the start, which counts as 0.
        deeds.Stutter = static_cast<int32_t>(std::max(building("Artillery").FreezedTill() - start, int64_t{0}));
        return deeds;
    }

private:
    Grid<MapObjectType> kinds{MapGeometry::MapSize, MapGeometry::MapSize, MapObjectType::Walkable};
    Grid<Ref<MapObject>> byCell{MapGeometry::MapSize, MapGeometry::MapSize};
    ObjectsById byId;
    ObjectsByType byType;
    // Must stay below the grids and lists from which it is made, as members are initialised in the
    // order of their declaration.
    const PathGround ground{kinds, byId, byCell, byType, MapGeometry::MapOffset, 0, MapGeometry::MapSize};
};

TEST_F(Cards, ChangeInAFightWhatTheySay) {
    // What a card of one class must change. A null pointer means that no number is promised, but
    // the two sets are compared exactly, so an unlisted change in who is called fails too.
    struct Promise {
        int32_t Deeds::*More = nullptr;
        std::set<int32_t> Calls;         // what comes with the card alone
        std::set<int32_t> CallsNoLonger; // and what it replaces
        int32_t Deeds::*Less = nullptr;
    };
    using D = Deeds;
    const std::map<int32_t, Promise> promises{
        {31, {}}, // This one only looks its part, as do 36 and 42.
        {32, {&D::AtWall}},
        {33, {&D::Speed}},
        {34, {&D::Reach, {1950}}},
        {35, {nullptr, {1970}}},
        {36, {}},
        {37, {&D::Speed}},
        {38, {&D::Stutter}},
        {39, {&D::Beside}},
        {40, {&D::ShotsAMinute}},
        {41, {nullptr, {1850, 4170, 7150}, {700, 7100}}},
        {42, {}},
        {43, {&D::Shelter}},
        {44, {nullptr, {7300}, {7200}, &D::Shelter}},
        {45, {nullptr, {3360}}},
        {46, {nullptr, {4150}}},
        {47, {&D::TwoBeside}},
        {48, {nullptr, {}, {1980}}},
        {49, {nullptr, {7700}, {1980, 7600}}},
        {50, {nullptr, {7900}, {1980, 7600}}},
        {51, {nullptr, {7800}, {1980, 7600}}},
        {53, {nullptr, {24000}, {92000}}},
        {54, {nullptr, {91000}, {90500}}},
        {55, {nullptr, {8000, 8050}, {90500}}},
        {56, {nullptr, {92100}, {92000}}},
        {18, {&D::ShotsInAll}},
        {61, {&D::ShotsInAll}},
        {62, {&D::ShotsInAll}},
        {63, {&D::ShotsInAll}},
        {64, {&D::Width}},
        {21, {&D::Beside}},
        {22, {&D::ShotsAMinute}},
        {23, {&D::Reach}},
        {24, {&D::ShotsAMinute}},
        {25, {&D::Beside}},
        {26, {&D::ShotsAMinute}},
        {27, {nullptr, {61400}}},
    };
    for (const auto& [code, entry] : Section("cards")) {
        const Dictionary& card = *entry.AsDictionary();
        if (card.Contains("bomb_code")) continue; // The wall fights as before, and its bomb for itself.
        SCOPED_TRACE("card " + code);
        // Promises go by the card's class, not its code. A card of a new class fails until it has
        // an entry above.
        const auto promise = promises.find(Int(card, "class_id"));
        if (promise == promises.end()) {
            ADD_FAILURE() << "What does it promise?";
            continue;
        }
        const auto [section, wearer] =
            card.Contains("hero_class_id")   ? std::pair(ConfigSections::heroes, "hero_class_id")
            : card.Contains("perk_class_id") ? std::pair(ConfigSections::units, "perk_class_id")
                                             : std::pair(ConfigSections::items, "attach_target");
        const Dictionary& levels = Section(NameOf(section));
        // Levels have consecutive codes after the class number. For a class 700 the first is 701,
        // and the search ends at 710 if 711 is missing or belongs to another class.
        const int32_t first = Int(card, wearer) + 1;
        int32_t last = first;
        while (levels.Contains(std::to_string(last + 1)) &&
               Int(*levels[std::to_string(last + 1)].AsDictionary(), "class_id") == Int(card, wearer))
            ++last;
        for (const int32_t level : {first, last}) {
            SCOPED_TRACE(level);
            const Deeds plain = DeedsOf(Values(section, level)), better = DeedsOf(Values(section, level, &card));
            // Cards for heroes and items must also raise hit points and damage, whatever else they
            // promise; those for perks needn't.
            if (section != ConfigSections::units) {
                EXPECT_GT(better.Hitpoints, plain.Hitpoints);
                EXPECT_GT(better.Damage, plain.Damage);
            }
            if (promise->second.More) EXPECT_GT(better.*promise->second.More, plain.*promise->second.More);
            if (promise->second.Less) EXPECT_LT(better.*promise->second.Less, plain.*promise->second.Less);
            std::set<int32_t> comes, goes;
            // Both sets are sorted, as set_difference requires. For class 44 the card must bring
            // 7300 and drop 7200, so these are the only members of the two results.
            std::ranges::set_difference(better.Calls, plain.Calls, std::inserter(comes, comes.end()));
            std::ranges::set_difference(plain.Calls, better.Calls, std::inserter(goes, goes.end()));
            EXPECT_EQ(comes, promise->second.Calls);
            EXPECT_EQ(goes, promise->second.CallsNoLonger);
        }
    }
}

TEST_F(Cards, AWallsBombAimsAtWhomItsCardNames) {
    for (const auto& [card, flyers] : {std::pair(2801, false), {2901, true}, {3001, true}}) {
        // The bomb is an item with a code of its own, so its values are asked for without the
        // card.
        const int32_t code = Int(*Section("cards")[std::to_string(card)].AsDictionary(), "bomb_code");
        const Ref<Dictionary> values = Values(ConfigSections::items, code);
        EXPECT_EQ((*values)["AirTargets"].ToBool(), flyers) << card;
        EXPECT_EQ((*values)["GroundTargets"].ToBool(), !flyers) << card;
    }
}

TEST_F(Cards, ACentersCannonLeavesItsFieldWhenItFalls) {
    for (const int32_t cannon : {42001, 42002, 42003}) {
        // The cannon is read from the world and not from the request, so it must be set before the
        // values are made.
        game.model.Set("map", "0", "cc_cannon", cannon);
        EXPECT_TRUE(DeedsOf(Values(ConfigSections::items, 40112)).Calls.contains(2950)) << cannon;
    }
}

TEST_F(Cards, TheSmallestStatueAlreadyRaisesWhatItSays) {
    const std::tuple<int32_t, std::string_view, ConfigSections> statues[] = {
        {5001, "ResourcePerHour", ConfigSections::items},
        {5101, "Damage", ConfigSections::units},
        {5201, "Hitpoints", ConfigSections::units},
        {5301, "Hitpoints", ConfigSections::items}};
    for (const auto& [statue, raises, whose] : statues) {
        const Dictionary& item = *Section("items")[std::to_string(statue)].AsDictionary();
        const std::string buff = item["buff_code"].ToText();
        int32_t raised = 0;
        for (const auto& [code, entry] : Section(NameOf(whose))) {
            const Dictionary& thing = *entry.AsDictionary();
            // Only units with a cost that don't belong to "ruzoz" are held to the promise of a
            // statue for units.
            const bool isZerg = rules::Lists(thing["classes"], "ruzoz"), isOrdered = thing.Contains("Cost") && !isZerg;
            if (whose == ConfigSections::units && !isOrdered) continue; // The army is what factories make.
            // Damage can be negative, so sizes are compared: from -40 to -44 is a gain. What lacks
            // the value or has 0 can't be raised and is passed over.
            const int32_t plain = thing.Contains(raises) ? std::abs(Int(thing, raises)) : 0;
            if (plain == 0) continue;
            game.model.Set("buffs", buff, "value", Int(item, "buff_value"));
            const int32_t better = std::abs(Int(*Values(whose, Int(thing, "code")), raises));
            // Set back at once, so that this buff isn't still at work when the next statue is
            // tried.
            game.model.Set("buffs", buff, "value", 0);
            EXPECT_GT(better, plain) << statue << ' ' << code;
            // With 250 and a buff of 5 percent the whole-number gain is 12, so up to 263 passes;
            // the last 1 leaves room for rounding up.
            EXPECT_LE(better, plain + plain * Int(item, "buff_value") / 100 + 1) << statue << ' ' << code;
            ++raised;
        }
        // Without this the test would pass even if the loop had skipped everything.
        EXPECT_GT(raised, 0) << statue;
    }
}

} // namespace
} // namespace orvanta
