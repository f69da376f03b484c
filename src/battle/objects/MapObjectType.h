#pragma once

namespace orvanta {

// What a map object is to the rules of battle, and what a cell of the map holds. From 100 on, the classes of units.
enum class MapObjectType : int32_t {
    Any = -1,
    Closed = 0,
    Walkable,
    Resource,
    Military,
    OtherBuilding,
    Wall,
    Unit,
    CommandCenter,
    MilitaryBase,
    Unknown,
    Perk,
    AnyCell,
    Bomb,
    Obstacle,
    Decor,
    Drone,
    Squad,
    FactoryResearch,
    Statue,
    Heroplace,
    Asteroid,
    GeneticLab,
    Incubator,
    EvolutionChamber,
    Marine = 100,
    Hawk = 200,
    Wasp = 300,
    Vulcan = 400,
    Roach = 500,
    Hornet = 600,
    Raptor = 700,
    Repair = 800,
    SS8 = 900,
    Imperator = 1000
};
BOOST_DESCRIBE_ENUM(MapObjectType, Closed, Walkable, Resource, Military, OtherBuilding, Wall, Unit, CommandCenter,
                    MilitaryBase, Unknown, Perk, AnyCell, Bomb, Obstacle, Decor, Drone, Squad, FactoryResearch, Statue,
                    Heroplace, Asteroid, GeneticLab, Incubator, EvolutionChamber, Marine, Hawk, Wasp, Vulcan, Roach,
                    Hornet, Raptor, Repair, SS8, Imperator, Any)

} // namespace orvanta
