#pragma once

#include "engine/base/Value.h"
#include "practice/worlds/BaseLayout.h"

namespace orvanta {

class Situation;

// Makes the world that a player would have after playing up to a situation.
class WorldMaker {
public:
    static Ref<Dictionary> Make(const Dictionary& config, const Situation& situation, int64_t now);
    static void RaiseExperience(const Dictionary& config, Dictionary& world); // to what the player's level begins with
    static void AddAsteroids(const Dictionary& config, Dictionary& world);    // all that he lacks

private:
    struct Wish {
        const Dictionary* Item;
        int32_t Count;
    };
    struct GroupClasses {
        int32_t Factory, Center, Yard, Lab;
    };
    struct CardPlace { // The wearer names his card under the key, and the card its wearer under the other.
        std::string_view Section, Key, BackKey;
    };
    WorldMaker(const Dictionary& config, const Dictionary& recipe, int64_t now);

    const Dictionary& Entry(std::string_view section, int32_t code) const;
    const Dictionary& Grown(std::string_view section, int32_t code, std::string_view key, int32_t reached) const;
    Wish WishFor(int32_t classId) const;
    std::vector<Wish> Wishes() const;

    void AddBase(int32_t seed);
    BaseLayout LayoutFor(const Wish& walls, int32_t seed) const;
    std::optional<BaseLayout::Cell> SpotFor(const Dictionary& item);
    void AddFactories();
    void AddGroup(const GroupClasses& classes, BaseLayout::Cell cell, const Wish& factory, const Wish& lab);
    void AddEmptyGroup(BaseLayout::Cell cell);
    void AddShips();
    void AddStory();
    void AddHive();
    void AddOthers();
    int32_t Put(const Dictionary& item, BaseLayout::Cell cell); // gives the id of the new object
    void Finish(int32_t id);
    void PutCardOn(int32_t card, const CardPlace& place, int32_t wearer);
    void AddModules();

    void AddUnitLevels();
    void AddArmy();
    bool AddUnit(int32_t classId); // false: no factory makes it or has room for it
    std::vector<int32_t> UnitsOf(int32_t factory) const;
    void FillStores();
    void AddValues();

    int32_t Number(const Value& written) const;
    int32_t Get(std::string_view section, std::string_view object, std::string_view key) const;
    void Set(std::string_view section, std::string_view object, std::string_view key, const Value& value);
    void Add(std::string_view section, std::string_view object, std::string_view key, int32_t amount);

    const Dictionary &_config, &_recipe;
    const int32_t _now;
    const int32_t _centerLevel, _reached; // Things are as good as a center of the level reached allows.
    Ref<Dictionary> _world = New<Dictionary>();
    int32_t _lastId = 0;
    std::vector<int32_t> _factories;
    std::map<std::string, size_t> _spotsTaken; // by the recipe's word for those who stand there
};

} // namespace orvanta
