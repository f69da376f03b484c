/*
 * Turns the recipe of a situation into a whole world, a dictionary of sections, objects and keys.
 * Make runs the steps on one maker, and they share the growing world and the last id given out.
 * Put writes an object under the next id, and Finish books what a completed one brings, such as
 * counts, levels and limits. Later steps read those bookings back through Get, so buildings come
 * before the army and the stores. Codes that the config lacks, and armies or walls that do not
 * fit, end in an ArgumentError.
 */
#include "practice/worlds/WorldMaker.h"

#include "config/ClassIds.h"
#include "config/Names.h"
#include "engine/base/text/Strings.h"
#include "features/events/SpecialEventsHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/worlds/Situation.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;
using Role = BaseLayout::Role;
using rules::Int;

constexpr int32_t ready = 2, captured = 8, groupCount = 5;
// These cells and the ones below lie outside of the field from -20 to 18 that BaseLayout manages,
// so nothing here needs to be marked as taken there.
constexpr BaseLayout::Cell shipCell{-33, -38}, auroraCell{-36, -46}, dronesLabCell{-34, -54}, hiveCell{40, 40};
// The cells under the five places at which the client shows factories.
constexpr BaseLayout::Cell groupCells[groupCount] = {{-18, -63}, {-5, -63}, {9, -63}, {27, -57}, {38, -49}};

bool Is(const Dictionary& item, std::string_view word) {
    return rules::Lists(item["classes"], word);
}

// The first match wins, so an item listed under several words gets the role that is tested
// earliest. AddBase sorts by the result, which makes the order of the enum the order of placing.
Role RoleOf(const Dictionary& item) {
    if (Is(item, ObjectClasses::CommandCenter)) return Role::Center;
    if (Is(item, "tower") || Is(item, "zerg_tower")) return Role::Tower;
    if (Is(item, ObjectClasses::Storage) || Is(item, ObjectClasses::Squad) || Is(item, ObjectClasses::DronBay))
        return Role::Treasure;
    if (Is(item, ObjectClasses::Bomb)) return Role::Trap;
    // What has no hitpoints, or does not mention them, counts as scenery.
    return Int(item, "Hitpoints", 0) == 0 ? Role::Scenery : Role::Other;
}

// "1 2, 3 4" are two groups of two.
std::vector<std::vector<int32_t>> NumbersIn(const Value& written, size_t together) {
    std::vector<std::vector<int32_t>> groups;
    for (const std::string& part : Strings::Split(written.ToText(), ',')) {
        std::vector<int32_t>& group = groups.emplace_back();
        for (const std::string& word : Strings::Split(Strings::Trim(part), ' ')) group.push_back(Int(Value(word)));
        // Asking for 2 numbers and finding "1 2 3" is an error here, so callers may index the
        // group without checks.
        if (group.size() != together) throw ArgumentError("situation", "\"" + part + "\" is no place in the base");
    }
    return groups;
}

// These are put by AddFactories, AddShips or AddHive, or have no size to be placed by. AddBase
// leaves them out, or they would exist twice.
bool StandsBeside(const Dictionary& item) {
    return !item.Contains("Width") || std::ranges::any_of(std::array{"new_factory", "units_lab", "ship", "aurora",
                                                                     "drones_laboratory", "military_base"},
                                                          [&](const char* word) { return Is(item, word); });
}

} // namespace

Ref<Dictionary> WorldMaker::Make(const Dictionary& config, const Situation& situation, int64_t now) {
    WorldMaker maker(config, situation.Recipe(), now);
    // The seed comes from the name, so a situation starts its layout from the same seed whenever
    // it is made.
    maker.AddBase(Strings::Hash(situation.Name()));
    // Modules look through the objects that exist so far, so at this point they can go to
    // buildings of the base alone.
    maker.AddModules();
    maker.AddFactories();
    maker.AddShips();
    maker.AddStory();
    maker.AddHive();
    maker.AddOthers();
    // Asteroids that the recipe has put itself are on the map by now and are not added a second
    // time.
    AddAsteroids(config, *maker._world);
    // AddUnit looks up the level of a unit under "upgrades", which this step fills. It needs the
    // laboratory from AddBase in turn.
    maker.AddUnitLevels();
    maker.AddArmy();
    // The stores are a share of the limits, so whatever raises a limit has to be finished before.
    maker.FillStores();
    // The recipe's own values come late, so that they replace what the steps above worked out. The
    // experience is raised after them because they may set the level.
    maker.AddValues();
    RaiseExperience(config, *maker._world);
    return maker._world;
}

void WorldMaker::RaiseExperience(const Dictionary& config, Dictionary& world) {
    const Value* place = FindPath(&world, {"user", "stats"});
    if (place == nullptr) return;
    Dictionary& stats = *place->AsDictionary();
    // Level 5 starts where level 4 ends, so the entry of level 4 is read. If there is no entry for
    // the level before, the experience stays as it is.
    const Value* before = FindPath(&config, {"levels", IntKey(Int(stats, "level", 0) - 1), "exp"});
    if (before != nullptr && Int(stats, "exp", 0) < before->ToInt()) stats.Set("exp", *before);
}

// This also works on a world that was made earlier. Codes already on the map are skipped, so a
// second call adds nothing, and new ids go on from the highest one in use.
void WorldMaker::AddAsteroids(const Dictionary& config, Dictionary& world) {
    Dictionary& map = *world[WorldSections::Map].AsDictionary();
    std::set<int32_t> present;
    int32_t lastId = 0;
    for (const auto& [id, object] : map) {
        present.insert(Int(*object.AsDictionary(), "code", 0));
        lastId = std::max(lastId, Strings::ParseInt(id).value_or(0));
    }
    for (const auto& [key, value] : *config["items"].AsDictionary()) {
        const Dictionary& item = *value.AsDictionary();
        const int32_t code = Int(item, "code");
        if (!Is(item, ObjectClasses::Asteroid) || present.contains(code)) continue;
        map.Set(IntKey(++lastId),
                rules::Record({{"code", code}, {"state", item["first_state"]}, {"x", hiveCell.X}, {"y", hiveCell.Y}}));
    }
}

// _reached is how far the buildings have come: a center of 7 with "behind" 2 gives 5. It is
// computed from _centerLevel, which therefore has to be declared before it in the class.
WorldMaker::WorldMaker(const Dictionary& config, const Dictionary& recipe, int64_t now)
    : _config(config)
    , _recipe(recipe)
    , _now(static_cast<int32_t>(now))
    , _centerLevel(Int(recipe, "center", 1))
    , _reached(_centerLevel - Int(recipe, "behind", 0)) {
    // Set creates a section only for a value other than 0, so without this a world with no heroes,
    // for example, would lack that section.
    for (const char* section : {"user", "map", "army", "heroes", "factory_units", "quests", "containers", "buffs"})
        _world->Set(section, New<Dictionary>());
}

// What the recipe asks for

const Dictionary& WorldMaker::Entry(std::string_view section, int32_t code) const {
    const Value* entry = FindPath(&_config, {section, IntKey(code)});
    // Callers get a reference and need not check it, since an unknown code ends here.
    if (entry == nullptr) throw ArgumentError("situation", "it names the unknown code " + std::to_string(code));
    return *entry->AsDictionary();
}

// The last level from this code on whose value under the key is not above what was reached.
const Dictionary& WorldMaker::Grown(std::string_view section, int32_t code, std::string_view key,
                                    int32_t reached) const {
    // If the levels of a building need the centers 1, 3 and 6 and 5 was reached, the second is
    // returned. The first entry is returned even if it asks for more than that, since only the
    // next one is tested.
    const Dictionary& entry = Entry(section, code);
    const int32_t next = Int(entry, "UpgradeTo", 0);
    // A missing key counts as 0. The step must lead to the very next code, so an UpgradeTo that
    // points elsewhere ends the climb.
    const bool grows = next == code + 1 && Int(Entry(section, next), key, 0) <= reached;
    return grows ? Grown(section, next, key, reached) : entry;
}

WorldMaker::Wish WorldMaker::WishFor(int32_t classId) const {
    const Value* named = FindPath(&_config, {"items", IntKey(classId)});
    // Some classes have one item whose code is the class id itself. For the others the levels
    // follow the class id, so class 10100 begins at 10101.
    const bool isSingle = named != nullptr && !named->AsDictionary()->Contains("UpgradeTo");
    const int32_t first = isSingle ? classId : classId + 1;
    const Dictionary& center = Entry("items", Ids::CommandCenter + _centerLevel);
    Wish wish{&Grown("items", first, "CommandCenterLevel", _reached),
              _recipe.Contains("all_it_allows") ? Int(center, IntKey(classId), 0) : 0};
    // The center has exactly the level that the recipe names, however far the other buildings are
    // behind.
    if (classId == Ids::CommandCenter) wish = {&center, 1};
    if (const Value* written = FindPath(&_recipe, {"base", IntKey(classId)})) {
        const Dictionary& how = *written->AsDictionary();
        // A class that is named without a count gets at least one, or as many as the center allows
        // if all of that is wanted. A written 0 leaves it out.
        wish.Count = Int(how, "count", std::max(wish.Count, 1));
        // Levels count from 1: level 3 of class 10100 is 10101 + 3 - 1 = 10103.
        if (how.Contains("level")) wish.Item = &Entry("items", first + Int(how, "level") - 1);
    }
    return wish;
}

// The command center comes first, and then what the recipe names, in its order: journeys rely on these ids.
std::vector<WorldMaker::Wish> WorldMaker::Wishes() const {
    std::vector<int32_t> classes{Ids::CommandCenter};
    const Dictionary* lists[] = {_recipe["base"].AsDictionary(), &Entry("items", Ids::CommandCenter + _centerLevel)};
    for (const Dictionary* list : lists) {
        if (list == nullptr) continue;
        for (const auto& [key, value] : *list) {
            const std::optional<int32_t> classId = Strings::ParseInt(key);
            // Keys that are no number are other properties of the center. A class that both lists
            // name keeps the place of its first mention.
            if (classId && std::ranges::count(classes, *classId) == 0) classes.push_back(*classId);
        }
    }
    std::vector<Wish> wishes;
    for (const int32_t classId : classes) wishes.push_back(WishFor(classId));
    std::ranges::stable_partition(wishes, // A hive has its queen there.
                                  [](const Wish& wish) { return Is(*wish.Item, ObjectClasses::CommandCenter); });
    return wishes;
}

// The map

void WorldMaker::AddBase(int32_t seed) {
    const Wish walls = WishFor(Ids::Wall);
    BaseLayout layout = LayoutFor(walls, seed);
    std::vector<std::pair<int32_t, const Dictionary*>> objects;
    for (const Wish& wish : Wishes()) {
        // Both pointers lead into the config, so equal addresses mean the same entry. The walls
        // are put further below, in the cells of the layout.
        if (wish.Item == walls.Item || StandsBeside(*wish.Item)) continue;
        for (int32_t number = 0; number < wish.Count; ++number) objects.emplace_back(Put(*wish.Item, {}), wish.Item);
    }
    // Placing follows the roles, but the ids stay as they were given. The stable sort keeps
    // objects of one role in the order of their ids.
    std::ranges::stable_sort(objects, {}, [](const auto& object) { return RoleOf(*object.second); });
    for (const auto& [id, item] : objects) {
        const BaseLayout::Cell cell = layout.Place(Int(*item, "Width"), RoleOf(*item), SpotFor(*item));
        Set(WorldSections::Map, IntKey(id), "x", cell.X);
        Set(WorldSections::Map, IntKey(id), "y", cell.Y);
        Finish(id);
    }
    for (const BaseLayout::Cell cell : layout.Walls()) Finish(Put(*walls.Item, cell));
    // "1" is the command center, which was the first to be put.
    for (const char* key : {"closed_coords", "deploy_coords"}) Set(WorldSections::Map, "1", key, New<List>());
    Set("galactic_port", "data", "built", WishFor(Ids::GalacticPort).Count);
}

// Each pair of corners is a line, or the outline of a square.
BaseLayout WorldMaker::LayoutFor(const Wish& walls, int32_t seed) const {
    if (!_recipe.Contains("walls")) return {walls.Count, seed};
    std::vector<BaseLayout::Cell> cells;
    for (const std::vector<int32_t>& corners : NumbersIn(_recipe["walls"], 4)) {
        // Corners may be written in either order. "0 5 4 5" has bottom equal to top, so all five
        // of its cells pass the test below, while "-2 -2 2 2" keeps the 16 cells on its edge out
        // of 25.
        const auto [left, right] = std::minmax(corners[0], corners[2]);
        const auto [bottom, top] = std::minmax(corners[1], corners[3]);
        for (int32_t x = left; x <= right; ++x) {
            for (int32_t y = bottom; y <= top; ++y) {
                if (x == left || x == right || y == bottom || y == top) cells.push_back({x, y});
            }
        }
    }
    BaseLayout layout(cells, seed);
    // The layout drops repeated cells, so it is asked for the number of walls: a corner shared by
    // two lines counts once.
    if (static_cast<int32_t>(layout.Walls().size()) > walls.Count)
        throw ArgumentError("situation", "it has " + std::to_string(layout.Walls().size()) + " walls of the " +
                                             std::to_string(walls.Count) + " that its center allows");
    return layout;
}

// Those of one word take its spots by turns.
std::optional<BaseLayout::Cell> WorldMaker::SpotFor(const Dictionary& item) {
    const Dictionary* places = _recipe["places"].AsDictionary();
    if (places == nullptr) return {};
    for (const auto& [word, written] : *places) {
        // A word is either a class id or one of the item's classes. The first entry that fits
        // decides, so a narrow word has to be written before a wide one.
        if (word != item["class_id"].ToText() && !Is(item, word)) continue;
        const auto spots = NumbersIn(written, 2);
        // With two spots, the third object gets the first spot again, and the layout puts it as
        // near as it can. Every call uses up a turn, so this may be asked only once per object.
        const std::vector<int32_t>& spot = spots[_spotsTaken[std::string(word)]++ % spots.size()];
        return BaseLayout::Cell{spot[0], spot[1]};
    }
    return {};
}

void WorldMaker::AddFactories() {
    const Wish factories = WishFor(Ids::Factory), labs = WishFor(Ids::UnitsLab);
    const Wish foundation{&Entry("items", Ids::UnitsLab), 0};
    // The number of places is fixed. With 3 factories and 1 lab, the first group is complete, the
    // next two have a lab that is only a foundation, and the last two are empty.
    for (int32_t group = 0; group < groupCount; ++group) {
        const BaseLayout::Cell cell = groupCells[group];
        if (group >= factories.Count) {
            AddEmptyGroup(cell);
            continue;
        }
        // AddGroup puts the factory before anything else, so it will get the next id. AddUnit
        // later looks for room in these factories.
        _factories.push_back(_lastId + 1);
        AddGroup({Ids::Factory, Ids::FactoryResearchCenter, Ids::MilitaryBase, Ids::UnitsLab}, cell, factories,
                 group < labs.Count ? labs : foundation);
    }
}

void WorldMaker::AddGroup(const GroupClasses& classes, BaseLayout::Cell cell, const Wish& factories, const Wish& labs) {
    const int32_t factory = Put(*factories.Item, cell);
    const int32_t yard = Put(*WishFor(classes.Yard).Item, {cell.X, cell.Y + 5});
    // The center follows the level of the factory: a factory of level 2 stands with the second
    // center.
    const int32_t center = Put(Entry("items", classes.Center + Int(*factories.Item, "level")), {cell.X, cell.Y + 5});
    const int32_t lab = Put(*labs.Item, {cell.X + 2, cell.Y - 6});
    // The objects are linked before Finish runs, since a path in "provides" may read such a link
    // with '#', and a missing one would be read as 0.
    Set(WorldSections::Map, IntKey(factory), "spaceport_id", yard);
    Set(WorldSections::Map, IntKey(factory), "research_id", center);
    Set(WorldSections::Map, IntKey(factory), "units_lab_id", lab);
    for (const int32_t id : {yard, center, lab}) Set(WorldSections::Map, IntKey(id), "factory_id", factory);
    for (const int32_t id : {factory, yard, center}) Finish(id);
    // A count of 0 marks a foundation. It is on the map but is not finished, so it adds nothing to
    // the buildings of the player.
    if (labs.Count == 0) return Set(WorldSections::Map, IntKey(lab), "not_upgraded", 1);
    Set(WorldSections::Map, IntKey(factory), "lab_code", Int(*labs.Item, "code"));
    Finish(lab);
}

// The id of the data center is kept free, since building a factory brings only one new id.
void WorldMaker::AddEmptyGroup(BaseLayout::Cell cell) {
    const int32_t lab = ++_lastId;
    // The center must directly follow the ruin, as tests find it by the next id. Neither is
    // finished, so neither counts as a building.
    const int32_t ruin = Put(Entry("items", Ids::BrokenMilitaryBase + 1), {cell.X, cell.Y + 5});
    const int32_t center = Put(Entry("items", Ids::FactoryResearchCenter + 1), {cell.X, cell.Y + 5});
    Set(WorldSections::Map, IntKey(center), "ruin_id", ruin);
    Set(WorldSections::Map, IntKey(center), "free_lab_id", lab);
}

void WorldMaker::AddShips() {
    if (const Wish ship = WishFor(Ids::Ship); ship.Count > 0)
        Finish(Put(*ship.Item, shipCell));
    else
        Put(Entry("items", Ids::BrokenShip + 1), shipCell);
    // An aurora that is not wanted is on the map all the same, unfinished and marked, whereas the
    // drones laboratory below is left out altogether.
    if (const Wish aurora = WishFor(Ids::Aurora); aurora.Count > 0)
        Finish(Put(*aurora.Item, auroraCell));
    else
        Set(WorldSections::Map, IntKey(Put(Entry("items", Ids::Aurora), auroraCell)), "not_upgraded", 1);
    if (const Wish lab = WishFor(Ids::DronesLaboratory); lab.Count > 0) Finish(Put(*lab.Item, dronesLabCell));
}

// The views of the hive have places of their own. Its cells only have to lie outside of the base.
// Who begins late has heard what is told before, and has been shown round his hive.
void WorldMaker::AddStory() {
    constexpr int32_t blackHoleComes = 5, finished = 2;
    if (_centerLevel < blackHoleComes) return;
    for (const char* state : {"1", "4", "6"}) Set("client_values", "zerg_story", state, finished);
    if (!_recipe.Contains("hive")) return;
    for (const char* tour : {"zergbase_tutorial", "zikkurat_tutorial"}) Set("client_values", tour, "state", finished);
}

void WorldMaker::AddHive() {
    if (!_recipe.Contains("hive")) return;
    BaseLayout::Cell cell = hiveCell;
    for (const int32_t classId : {Ids::GeneticLaboratory, Ids::EvolutionChamber, Ids::Incubator}) {
        Finish(Put(*WishFor(classId).Item, cell));
        // After three buildings the group begins at x = 40 + 3 * 6 = 58.
        cell.X += 6;
    }
    // The count of 1 makes AddGroup finish the lab whatever the wish says. The factory does not
    // join _factories, so AddArmy puts no units into it.
    AddGroup({Ids::ZergBaseFactory, Ids::ZergFactoryResearchCenter, Ids::ZergMilitaryBase, Ids::ZergUnitsLab}, cell,
             WishFor(Ids::ZergBaseFactory), {WishFor(Ids::ZergUnitsLab).Item, 1});
    constexpr int32_t canBeEntered = 10;
    Set("zerg", "campaign_state", "state", canBeEntered);
}

void WorldMaker::AddOthers() {
    const Dictionary* others = _recipe["objects"].AsDictionary();
    if (others == nullptr) return;
    const bool isHoliday =
        SpecialEventsHelper::get_active_special_event(_config["special_events"].AsDictionary(), _now).has_value();
    for (const auto& [code, values] : *others) {
        const Dictionary& item = Entry("items", Int(Value(code)));
        // Buildings of a special event are left out unless one is running at the time the world is
        // made.
        if (Is(item, ObjectClasses::SpecialEventBuilding) && !isHoliday) continue;
        // The cell is a default, which "x" and "y" among the values replace.
        const int32_t id = Put(item, hiveCell);
        for (const auto& [key, value] : *values.AsDictionary()) Set(WorldSections::Map, IntKey(id), key, Number(value));
        if (Get(WorldSections::Map, IntKey(id), "state") == captured && item.Contains("Resource"))
            Add(WorldSections::User, "res_asteroids_count", item["Resource"].ToText(), 1);
    }
}

int32_t WorldMaker::Put(const Dictionary& item, BaseLayout::Cell cell) {
    const IntKey id(++_lastId);
    Set(WorldSections::Map, id, "code", Int(item, "code"));
    // Items without a first state are ready at once. Put only writes the object; what it brings to
    // the player comes with Finish.
    Set(WorldSections::Map, id, "state", Int(item, "first_state", ready));
    Set(WorldSections::Map, id, "x", cell.X);
    Set(WorldSections::Map, id, "y", cell.Y);
    return _lastId;
}

// This is what building.lua does when a building is finished, for all its levels at once.
void WorldMaker::Finish(int32_t id) {
    const IntKey self(id);
    const int32_t code = Get(WorldSections::Map, self, "code");
    const Dictionary& item = Entry("items", code);
    const IntKey classId(Int(item, "class_id"));
    Add(WorldSections::User, "buildings", classId, 1);
    // Buildings of one class may differ in level, and the highest code is the one that is kept.
    Set(WorldSections::User, "upgrades", classId, std::max(Get(WorldSections::User, "upgrades", classId), code));
    if (Is(item, ObjectClasses::Collector))
        Set(WorldSections::Map, self, "collected_at", _now - Int(_recipe, "uncollected_seconds", 0));
    if (Is(item, ObjectClasses::SpaceportStorage)) Set(WorldSections::Map, self, "last_harvest_at", _now);
    const Dictionary* provides = item["provides"].AsDictionary();
    if (provides == nullptr) return;
    // Each entry names a place with three parts and the property to add there. In
    // "map/#factory_id/limit", an object whose factory_id is 12 would add to "map/12/limit". "$"
    // reads a property of the item in the same way, and "self" is the object's own id.
    for (const auto& [place, key] : *provides) {
        std::vector<std::string> words = Strings::Split(place, '/');
        for (std::string& word : words) {
            if (word == "self") word = std::to_string(id);
            if (word.starts_with('#')) word = std::to_string(Get(WorldSections::Map, self, word.substr(1)));
            if (word.starts_with('$')) word = item[word.substr(1)].ToText();
        }
        // For "self" the id is added to a value that is still absent, and so counts as 0, which
        // makes the sum the id.
        Add(words.at(0), words.at(1), words.at(2), key.ToText() == "self" ? id : Int(item, key.ToText()));
    }
    if (!Is(item, ObjectClasses::Heroplace)) return;
    const Dictionary& hero = Grown("heroes", Int(item, "hero_code"), "CommandCenterLevel", _reached);
    Set(WorldSections::Heroes, self, "code", Int(hero, "code"));
    Set(WorldSections::User, "upgrades", IntKey(Int(hero, "class_id")), Int(hero, "code"));
    const Dictionary* skins = _recipe["skins"].AsDictionary();
    // Skins are listed by the class of the hero, and 0 means that he has none.
    if (const int32_t card = skins ? Int(*skins, std::to_string(Int(hero, "class_id")), 0) : 0; card != 0)
        PutCardOn(card, {"heroes", "skin", "hero_id"}, id);
}

// The link is written on both sides: the wearer names the class of the card, and the card names
// its wearer. Cards are kept by class, so a second wearer would replace the first in the card's
// entry.
void WorldMaker::PutCardOn(int32_t card, const CardPlace& place, int32_t wearer) {
    const int32_t classId = Int(Entry("cards", card), "class_id");
    Set(place.Section, IntKey(wearer), place.Key, classId);
    Set(WorldSections::Cards, IntKey(classId), "code", card);
    Set(WorldSections::Cards, IntKey(classId), "activated", 1);
    Set(WorldSections::Cards, IntKey(classId), place.BackKey, wearer);
}

void WorldMaker::AddModules() {
    const List* modules = _recipe["modules"].AsList();
    if (modules == nullptr) return;
    for (const Value& written : *modules) {
        const int32_t target = Int(Entry("cards", Int(written)), "attach_target");
        for (int32_t id = 1; id <= _lastId; ++id) {
            const int32_t code = Get(WorldSections::Map, IntKey(id), "code");
            // The test for 0 has to come first, because Entry throws for the code of an id without
            // an object. The lowest fitting id with a free slot gets the module, so two modules
            // for one class go to two buildings.
            if (code == 0 || Int(Entry("items", code), "class_id") != target ||
                Get(WorldSections::Map, IntKey(id), "slot_1") != 0)
                continue;
            PutCardOn(Int(written), {"map", "slot_1", "map_id"}, id);
            break;
        }
    }
}

// The army

void WorldMaker::AddUnitLevels() {
    // The level is the code less the class id, so 70103 in class 70100 is 3. Without a laboratory
    // the difference is negative and becomes 0.
    const int32_t laboratory =
        std::max(Get(WorldSections::User, "upgrades", IntKey(Ids::Laboratory)) - Ids::Laboratory, 0);
    for (const auto& [code, value] : *_config["units"].AsDictionary()) {
        const Dictionary& first = *value.AsDictionary();
        if (Int(first, "level") != 1 || Is(first, "hero_drone")) continue; // He takes drones himself.
        // Units that need no research stay at level 1: the missing key counts as 0, which is above
        // -1, so Grown does not move on.
        const int32_t reached = first.Contains("ResearchLevel") ? laboratory : -1;
        const Dictionary& unit = Grown("units", Int(first, "code"), "ResearchLevel", reached);
        Set(WorldSections::User, "upgrades", IntKey(Int(unit, "class_id")), Int(unit, "code"));
        // Followers take the same level: when class 700 reaches level 2, its follower 1850 gets
        // 1852.
        for (const Value& follower : unit.Contains("followers") ? *unit["followers"].AsList() : List())
            Set(WorldSections::User, "upgrades", follower.ToText(), Int(follower) + Int(unit, "level"));
    }
}

std::vector<int32_t> WorldMaker::UnitsOf(int32_t factory) const {
    std::vector<int32_t> classes;
    for (const char* key : {"code", "lab_code"}) {
        const int32_t code = Get(WorldSections::Map, IntKey(factory), key);
        // A factory whose lab is a foundation has no lab_code and builds only its own classes.
        if (code == 0) continue;
        for (const Value& classId : *Entry("items", code)["CanBuildClasses"].AsList()) classes.push_back(Int(classId));
    }
    return classes;
}

bool WorldMaker::AddUnit(int32_t classId) {
    const int32_t code = Get(WorldSections::User, "upgrades", IntKey(classId)),
                  space = Int(Entry("units", code), "HousingSpace");
    for (const int32_t factory : _factories) {
        const IntKey id(factory);
        // Room is measured in housing space, not in units. With a limit of 20 and 16 taken, a unit
        // of 4 still fits and one of 5 does not.
        const bool hasRoom =
            Get(WorldSections::FactoryUnits, id, "total") + space <= Get(WorldSections::Map, id, "limit");
        if (!hasRoom || std::ranges::count(UnitsOf(factory), classId) == 0) continue;
        // The factory counts its units by class and the army by the code of their level, but
        // "total" and the player's count add up space. These four entries have to change together.
        Add(WorldSections::FactoryUnits, id, IntKey(classId), 1);
        Add(WorldSections::FactoryUnits, id, "total", space);
        Add(WorldSections::Army, IntKey(code), "count", 1);
        Add(WorldSections::User, "units", "count", space);
        return true;
    }
    return false;
}

void WorldMaker::AddArmy() {
    if (const Dictionary* army = _recipe["army"].AsDictionary()) {
        for (const auto& [classId, count] : *army) {
            for (int32_t number = 0; number < Int(count); ++number) {
                // Units are added one by one, so they can spread over several factories. The error
                // comes with the first that finds no room.
                if (!AddUnit(Int(Value(classId)))) throw ArgumentError("situation", "no factory holds its " + classId);
            }
        }
    }
    if (_recipe["army"].ToText() != "mixed" || _factories.empty()) return;
    const std::vector<int32_t> classes = UnitsOf(_factories.front());
    // Each round offers one unit of every class that the first factory can build, the last listed
    // first. The rounds end when one of them adds nothing.
    for (bool grew = true; grew;) {
        grew = false;
        for (auto classId = classes.rbegin(); classId != classes.rend(); ++classId) grew |= AddUnit(*classId);
    }
}

// Plain values

void WorldMaker::FillStores() {
    for (const char* resource : {"minerals", "uranium", "gold_ore"})
        Set(WorldSections::User, "resources", resource,
            Get(WorldSections::User, "limits", resource) / 100 * Int(_recipe, "stores_percent", 0));
    // Builders are added to the limit and to the stock alike, so the extra ones are free to work.
    for (const char* object : {"limits", "resources"})
        Add(WorldSections::User, object, "builders", Int(_recipe, "builders", 0));
    Set(WorldSections::User, "other", "made_at", _now);
}

void WorldMaker::AddValues() {
    const Dictionary* values = _recipe["world"].AsDictionary();
    if (values == nullptr) return;
    for (const auto& [place, value] : *values) {
        const std::vector<std::string> words = Strings::Split(place, '/');
        if (words.size() != 3) throw ArgumentError("situation", "\"" + place + "\" is no place in the world");
        // Text is turned into a number, which allows times such as "now+600". Other values are
        // copied, so that the world shares nothing with the recipe, and a 0 removes what an
        // earlier step has set.
        Set(words[0], words[1], words[2], value.AsText() != nullptr ? Value(Number(value)) : value.DeepCopy());
    }
}

// "now", "now+600" and "now-600" are times in seconds.
int32_t WorldMaker::Number(const Value& written) const {
    const std::string text = written.ToText();
    if (!text.starts_with("now")) return Int(written);
    // For "now-600" the sign is the fourth character and the number begins at the fifth, which
    // gives _now - 600.
    return _now + (text.size() == 3 ? 0 : (text[3] == '-' ? -1 : 1) * Int(Value(text.substr(4))));
}

int32_t WorldMaker::Get(std::string_view section, std::string_view object, std::string_view key) const {
    const Value* value = FindPath(_world.get(), {section, object, key});
    // An absent value reads as 0, which matches Set, where 0 is not written.
    return value != nullptr ? value->ToInt() : 0;
}

// As in every world, 0 is not written.
void WorldMaker::Set(std::string_view section, std::string_view object, std::string_view key, const Value& value) {
    const bool isZero = value.AsInt() == 0;
    // Returning here keeps a 0 from creating empty dictionaries on the way to its key.
    if (isZero && FindPath(_world.get(), {section, object, key}) == nullptr) return;
    Dictionary* level = _world.get();
    for (const std::string_view name : {section, object}) {
        if (!level->Contains(name)) level->Set(name, New<Dictionary>());
        level = (*level)[name].AsDictionary();
    }
    // A key that exists is taken out when its value becomes 0, so Add can also make an entry
    // disappear.
    if (isZero)
        level->Remove(key);
    else
        level->Set(key, value);
}

void WorldMaker::Add(std::string_view section, std::string_view object, std::string_view key, int32_t amount) {
    Set(section, object, key, Get(section, object, key) + amount);
}

} // namespace orvanta
