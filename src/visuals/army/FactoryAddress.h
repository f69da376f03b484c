/*
 * Small value types that name a factory, count its units and describe the state of its parts,
 * shared by the factory signals and views.
 */
#pragma once

namespace orvanta {

class FactoryBuilderMapObject;

enum class FactoryLocationType : int32_t { MainBase = 0, ZergBase = 1 };

class FactoryAddress { // one of the factories of a base
public:
    FactoryLocationType _locationType{};
    // Counted within its location, so both bases can have a factory 0.
    int32_t _factoryIndex = 0;
    // Orders by location and then by index, which lets the address serve as a std::map key.
    auto operator<=>(const FactoryAddress&) const = default;
    static FactoryAddress GetFactoryAddress(const FactoryBuilderMapObject* factory);
};

struct SingleClassUnitsCountStruct {
    int32_t ClassId = 0, Count = 0;
    bool operator==(const SingleClassUnitsCountStruct&) const = default;
};

enum class FactoryVisualPartType : int32_t { Factory = 0, MilitaryBase = 1, UnitTechLab = 2 };
enum class FactoryVisualPartExistStateType : int32_t { Empty = 0, Exist = 1 };
enum class FactoryWorkStateType : int32_t { Stay = 0, Work = 1, WorkWithTechLab = 2 };
enum class FactoryFillStateType : int32_t { Default_Gray = 0, Empty_Red = 1, Ordered_Yellow = 2, Full_Green = 3 };
enum class FactoryAnimationEventType : int32_t { OpenGateComplite = 0, CloseGateComplite = 1 };

} // namespace orvanta
