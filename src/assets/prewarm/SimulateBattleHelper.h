#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class ConfigLoader;
class ConfigQueryHelpers;

struct CardHero { // a card, and the unit or ship that wears it
    int32_t ClassId = 0, Code = 0, HeroCode = 0;
};

// What there is to show: lists of entities from the configuration. A class code of 0 stands for all.
class SimulateBattleHelper {
public:
    static constexpr int32_t ShipClass = 90100;

    SimulateBattleHelper(ConfigLoader& configLoader, ConfigQueryHelpers& configQueryHelpers)
        : _configLoader(configLoader)
        , _configQueryHelpers(configQueryHelpers) {}

    std::vector<int32_t> GetAllUnits() const { return GetCodeUnits("units", 0); }
    std::vector<int32_t> GetUnitsByClass(int32_t classCode) const { return GetCodeUnits("units", classCode); }
    std::vector<int32_t> GetAllHeroes() const { return GetCodeUnits("heroes", 0); }
    std::vector<int32_t> GetHeroesByClass(int32_t classCode) const { return GetCodeUnits("heroes", classCode); }
    std::vector<int32_t> GetPerkUnits() const;
    std::vector<CardHero> GetAllCardsHeroes() const;
    std::vector<CardHero> GetCardsHeroesByClass(int32_t heroClassCode) const;
    std::vector<CardHero> GetCardsHeroesByCardClass(int32_t cardClassCode) const;
    std::vector<CardHero> GetCardShipBuilding() const;
    std::vector<CardHero> GetCardShipBuildingByCardClass(int32_t cardClassId) const;

    std::vector<std::string> GetBuildingByClass(int32_t classCode) const;
    std::vector<std::string> GetBuildingByClass(std::string_view classCode) const; // no number: none
    std::vector<std::string> GetAllBuildingForBattle() const;
    std::vector<std::string> GetAllBuildingForBuilder() const;
    std::vector<std::string> GetFactoryBuilding() const { return ClassList("new_factory"); }
    std::vector<std::string> GetObstacleBuilding() const { return ClassList("obstacle"); }
    std::vector<std::string> GetShipBuilding() const { return ClassList("ship"); }
    std::vector<std::string> GetStatues() const { return ClassList("statue"); }

private:
    std::vector<int32_t> GetCodeUnits(std::string_view section, int32_t classCode) const;
    std::vector<std::string> ClassList(std::string_view name) const;
    // heroCode 0: the class of the hero that the card names, and one
    void AddCards(int32_t cardClass, int32_t heroCode, std::vector<CardHero>& into) const;

    ConfigLoader& _configLoader;
    ConfigQueryHelpers& _configQueryHelpers;
};

} // namespace orvanta
