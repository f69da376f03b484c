/*
 * Numbers the building kinds of the zerg base, the places they stand on and the spots where drones
 * weld. The number of a kind is also that of its place, with the A_ place for the last three:
 * MilitaryBase and A_MilitaryBase are both 11, and B_MilitaryBase is three higher. A member
 * inserted into just one of the two enumerations breaks that match.
 */
#pragma once

namespace orvanta {

enum class ZergBaseObjectType : int32_t {
    InsectorShip = 0,
    InsectorDockCrane,
    Altar,
    ZigguratClaws,
    Antenna,
    DronBay,
    Ziggurat,
    Incubator,
    EvolutionChamber,
    GeneticLab,
    Factory,
    MilitaryBase,
    UnitLab
};

enum class ZergBaseObjectPlaceType : int32_t { // The scene has a locator for each: "A_FactoryTr".
    InsectorShip = 0,
    InsectorDockCrane,
    Altar,
    ZigguratClaws,
    Antenna,
    DronBay,
    Ziggurat,
    Incubator,
    EvolutionChamber,
    GeneticLab,
    A_Factory,
    A_MilitaryBase,
    A_UnitLab,
    B_Factory,
    B_MilitaryBase,
    B_UnitLab
};
// A member added to the enumeration has to be listed here as well, or reflection does not know its
// name.
BOOST_DESCRIBE_ENUM(ZergBaseObjectPlaceType, InsectorShip, InsectorDockCrane, Altar, ZigguratClaws, Antenna, DronBay,
                    Ziggurat, Incubator, EvolutionChamber, GeneticLab, A_Factory, A_MilitaryBase, A_UnitLab, B_Factory,
                    B_MilitaryBase, B_UnitLab)

enum class UpgradeStateEnum : int32_t { NONE = 0, UPGRADING = 1 }; // whether a building shows its scaffold

// The order is its own: GeneticLab is 0 here but 9 above, so a cast from the other enumerations
// gives a wrong spot. None lies apart from the spots 0 to 10.
enum class DroneWorkPlaceType : int32_t { // where drones weld
    GeneticLab = 0,
    Factory_B,
    UnitLab_B,
    MilitaryBase_B,
    Factory_A,
    UnitLab_A,
    MilitaryBase_A,
    Incubator,
    EvolutionChamber,
    BaseEnv_1,
    BaseEnv_2,
    None = 255
};

} // namespace orvanta
