/*
 * Builds made-up game data from the configuration: maps of buildings, worlds of heroes, an army,
 * factories and deployments. The building and hero builders ask a GridHelper for places and open a
 * fresh map or world when it refuses one, so a single call can return several. Section fetches a
 * named part of the configuration or throws, and the hero builder joins three such parts: hero
 * classes, skins, and the items on which heroes stand. GetMapWithFactories also writes into the
 * caller's factoryUnits.
 */
#include "debug/benchmarks/SyntheticWorlds.h"

#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/ObjectCopy.h"
#include "debug/sections/PreviewMap.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

static constexpr int32_t normal = 2, broken = 4; // states of a map object

// Fills rows from left to right; a square that would pass MAX_X starts a new row below the lowest
// edge so far, so mixed sizes don't overlap. With size 3, twelve fit from -22, and the thirteenth,
// which would end at 17, goes to (-22, -19). Only the start of a row is checked against MAX_Y, so
// a row at 14 may reach 17. The cursor moves even on a refusal: call Reset before placing again.
bool GridHelper::TryPlace(int32_t size, Int2& position) {
    if (_cursor.x + size > MAX_X) _cursor = {MIN_X, _maxBusyY};
    position = _cursor;
    _cursor.x += size;
    _maxBusyY = std::max(_maxBusyY, position.y + size);
    return position.y < MAX_Y;
}

static int32_t IntIn(const Dictionary* from, std::string_view key) {
    return DictionaryUtils::GetIntOrDefault(from, key, 0);
}

static bool IsBomb(const Dictionary& item) {
    const List* classes = item["classes"].AsList();
    return classes && std::ranges::any_of(*classes, [](const Value& name) { return name.ToText() == "bomb"; });
}

const Dictionary& SyntheticWorlds::Section(std::string_view name, std::string_view error) const {
    const Value section = _loader.Value({name}); // The configuration itself keeps it.
    if (!section.AsDictionary()) throw InvalidOperationError(std::string(error));
    return *section.AsDictionary();
}

Ref<Dictionary> SyntheticWorlds::GetWorldCopy() const {
    return ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(&_ourWorld);
}

// ---- Buildings

SyntheticWorlds::Worlds SyntheticWorlds::GetMapsWithBuildings(const std::vector<int32_t>& codes) const {
    // One empty map stands from the start, so even a list without usable codes returns a map.
    Worlds maps{New<Dictionary>()};
    GridHelper grid;
    for (const int32_t code : codes) {
        const Dictionary* item = _config.GetConfigItemByCode(code);
        const int32_t size = IntIn(item, "Width");
        if (size == 0) continue;
        for (const int32_t state : {normal, broken}) {
            if (state == broken && !IsBomb(*item)) continue;
            Int2 place;
            if (!grid.TryPlace(size, place)) {
                maps.push_back(New<Dictionary>());
                grid.Reset();
                // This can't fail: on a reset grid the row begins at -22 whatever the size.
                grid.TryPlace(size, place);
            }
            Dictionary& map = *maps.back();
            map.Set(IntKey(map.Count()),
                    New<Dictionary>(Dictionary{{"code", code}, {"x", place.x}, {"y", place.y}, {"state", state}}));
        }
    }
    return maps;
}

// ---- Heroes

std::vector<SyntheticWorlds::Hero> SyntheticWorlds::GetAllHeroes() const {
    // Each class stands with its last level, in the configuration's order.
    std::vector<std::pair<int32_t, int32_t>> levels;
    for (const auto& [code, hero] : Section("heroes", "Failed to get heroes configs")) {
        const int32_t classId = IntIn(hero.AsDictionary(), "class_id"), level = IntIn(hero.AsDictionary(), "level");
        if (classId == 0) continue;
        const auto known = std::ranges::find(levels, classId, &std::pair<int32_t, int32_t>::first);
        if (known == levels.end())
            levels.emplace_back(classId, level);
        else
            known->second = std::max(known->second, level);
    }
    std::map<int32_t, std::vector<int32_t>> skins;
    for (const auto& [code, card] : Section("cards", "Failed to get cards configs")) {
        const int32_t hero = IntIn(card.AsDictionary(), "hero_class_id"), skin = IntIn(card.AsDictionary(), "class_id");
        std::vector<int32_t>& known = skins[hero];
        if (hero != 0 && skin != 0 && std::ranges::find(known, skin) == known.end()) known.push_back(skin);
    }
    std::vector<Hero> heroes;
    for (const auto& [classId, last] : levels) {
        // Class code plus level is the code of that level, and level 1 is the base. Class 100 with
        // last level 3 and skin 7 gives 101, 102 and 103 without a skin, then 101 with skin 7.
        for (int32_t level = 1; level <= last; ++level) heroes.push_back({classId + level, classId + 1, 0});
        for (const int32_t skin : skins[classId]) heroes.push_back({classId + 1, classId + 1, skin});
    }
    return heroes;
}

std::map<int32_t, int32_t> SyntheticWorlds::GetAllHeroplaces() const {
    std::map<int32_t, int32_t> places;
    for (const auto& [key, item] : Section("items", "Failed to get items configs")) {
        const int32_t hero = IntIn(item.AsDictionary(), "hero_code");
        const std::optional<int32_t> code = Strings::ParseInt(Value(key).ToText());
        // When several items name the same hero code, the one read last stays.
        if (hero != 0 && code) places[hero] = *code;
    }
    return places;
}

SyntheticWorlds::Worlds SyntheticWorlds::CreateWorldsForAllHeroes() const {
    Worlds worlds;
    const std::map<int32_t, int32_t> places = GetAllHeroplaces();
    GridHelper grid;
    Ref<Dictionary> map, heroes;
    // Starts a world as a copy of ours with an empty map and no heroes, and points the local map
    // and heroes at it, so the loop below goes on filling the newest world.
    const auto begin = [&] {
        worlds.push_back(GetWorldCopy());
        worlds.back()->Set("map", map = New<Dictionary>());
        worlds.back()->Set("heroes", heroes = New<Dictionary>());
        grid.Reset();
    };
    begin();
    for (const Hero& hero : GetAllHeroes()) {
        const auto place = places.find(hero.BaseCode);
        // The lookup uses the base code, so all levels and skins of a class stand on the same
        // item; a class without one is left out.
        const int32_t size = place == places.end() ? 0 : IntIn(_config.GetConfigItemByCode(place->second), "Width");
        if (size == 0) continue;
        Int2 at;
        if (!grid.TryPlace(size, at)) {
            begin();
            grid.TryPlace(size, at);
        }
        // Map and heroes grow together, so one number serves as the key in both and as the link
        // each way.
        const int32_t id = map->Count();
        const auto record =
            New<Dictionary>(Dictionary{{"code", hero.Code}, {"baseCode", hero.BaseCode}, {"heroplace_id", id}});
        if (hero.Skin != 0) record->Set("skin", hero.Skin);
        heroes->Set(IntKey(id), record);
        map->Set(IntKey(id),
                 New<Dictionary>(Dictionary{
                     {"code", place->second}, {"x", at.x}, {"y", at.y}, {"state", normal}, {"hero_id", id}}));
    }
    return worlds;
}

// ---- Units

Ref<Dictionary> SyntheticWorlds::GetArmy() const {
    const auto army = New<Dictionary>();
    for (const auto& [code, unit] : Section("units", "Failed to get units config"))
        army->Set(code, New<Dictionary>(Dictionary{{"count", 1}}));
    return army;
}

// Five groups side by side: a factory with its spaceport, research center and laboratory.
Ref<Dictionary> SyntheticWorlds::GetMapWithFactories(const Dictionary& army, Dictionary& factoryUnits) const {
    constexpr int32_t groups = 5, researchCenter = 51114, laboratory = 50211;
    const PreviewMap levels(_config);
    const int32_t factory = 50100 + levels.GetMaxLevel(50101), spaceport = 60100 + levels.GetMaxLevel(60101);
    // Rounded up so that five groups take the whole army: 12 units give (12 + 4) / 5 = 3 for each
    // of the first four groups, and the last gets none.
    const int32_t perGroup = (army.Count() + groups - 1) / groups;
    const auto map = New<Dictionary>();
    auto unit = army.begin();
    for (int32_t group = 1; group <= groups; ++group) {
        // Each group owns four ids in a row, 1 to 4, then 5 to 8, and x runs through -24, -16, -8,
        // 0 and 8.
        const int32_t id = 4 * group - 3, x = 8 * group - 32;
        const auto place = [&](int32_t offset, int32_t code, int32_t column, int32_t row) {
            const auto record =
                New<Dictionary>(Dictionary{{"code", code}, {"state", normal}, {"x", column}, {"y", row}});
            if (offset > 0) record->Set("factory_id", id);
            map->Set(IntKey(id + offset), record);
            return record;
        };
        const Ref<Dictionary> first = place(0, factory, x, -47);
        first->Set("spaceport_id", id + 1);
        first->Set("research_id", id + 2);
        first->Set("units_lab_id", id + 3);
        place(1, spaceport, x, -42);
        place(2, researchCenter, x, -42);
        place(3, laboratory, x + 2, -53);
        const auto units = New<Dictionary>(Dictionary{{"total", 30}});
        for (int32_t index = 0; index < perGroup && unit != army.end(); ++index, ++unit) units->Set((*unit).first, 1);
        factoryUnits.Set(IntKey(id), units);
    }
    return map;
}

Ref<Dictionary> SyntheticWorlds::GetDeployUnits() const {
    const auto deploys = New<Dictionary>();
    int32_t y = GridHelper::MIN_Y, at = 0;
    for (const auto& [code, unit] : Section("units", "Failed to get units config")) {
        deploys->Set(code, New<List>(List{New<Dictionary>(Dictionary{{"at", at}, {"x", 20}, {"y", y}})}));
        // y climbs by 2 from -22 to 16; 18 is past the limit, so it goes back to 0 and from then
        // on repeats 0 to 16.
        y = y + 2 < 17 ? y + 2 : 0;
        at += 10;
    }
    return deploys;
}

} // namespace orvanta
