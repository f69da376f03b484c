#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class AppGlobalState;
class ConfigQueryHelpers;
class Container;
class Dictionary;
class MapObject;
class SignalBus;
class Unit;
template <class T> class LoggerOf;

// The one place where data becomes map objects. A configuration item names its class under "builder_class_name" for
// bases and under "battle_class_name" for battles; a class is known by the `Registered` line beside it.
class MapObjectFactory {
public:
    MapObjectFactory(Container& container, ConfigQueryHelpers& configQueryHelpers, AppGlobalState& appGlobalState,
                     SignalBus& signalBus, LoggerOf<MapObjectFactory>& logger);

    Ref<MapObject> CreateByClassName(std::string_view className); // not initialised; none for an unknown name
    Ref<MapObject> CreateBuilding(const Ref<Dictionary>& objData, int32_t objId); // from its entry in a world
    // The caller places and initialises the unit. An unknown class is an error, an unknown code gives none.
    Ref<Unit> CreateUnit(int32_t unitCode, std::string_view fixedClassName = {});

private:
    std::string_view ClassNameKey() const; // empty while no map is shown

    Container& _container;
    ConfigQueryHelpers& _configQueryHelpers;
    AppGlobalState& _appGlobalState;
    SignalBus& _signalBus;
    LoggerOf<MapObjectFactory>& _logger;
};

} // namespace orvanta
