/*
 * Turns configuration items and saved object data into map objects. Both creators let the state of
 * the application choose the key under which an item names its class, look the item up by its
 * code, make the object from the class name and then give it its identity. A building is also
 * placed and initialised here from its data, while a unit is handed over without either. When the
 * state offers no key, both log an error, ask for a restart of the application and return nothing.
 */
#include "views/map/MapObjectFactory.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/SyncSignals.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/objects/ObjectStates.h"
#include "battle/units/Unit.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "debug/console/DebugTool.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

namespace {

// Testers can meet a base whose traps were all sprung as if they were armed.
void RecoverMine(MapObject& object, const Dictionary& item, Dictionary& objData) {
    // This changes the caller's own entry, not a copy. It has to happen before CreateBuilding
    // reads the state from it and passes it to Initialize.
    if (As<BombBattleMapObject>(&object)) objData.Set("state", ObjectStates::Normal);
    if (As<TowerWithLimitedShots>(&object))
        objData.Set("attacks_left", DictionaryUtils::GetIntOrDefault(&item, "max_attacks", 0));
}

// Shared by buildings and units. The item is kept by pointer, and the time pair learns here which
// object it belongs to.
void Identify(MapObject& object, ConfigSections section, Dictionary& item, int32_t objectId, int32_t code) {
    object.ConfigSection = section;
    object.SetProperties(&item);
    object.SetObjectId(objectId);
    object.SetCode(code);
    object.ObjTimePair.Obj = &object;
}

} // namespace

MapObjectFactory::MapObjectFactory(Container& container, ConfigQueryHelpers& configQueryHelpers,
                                   AppGlobalState& appGlobalState, SignalBus& signalBus,
                                   LoggerOf<MapObjectFactory>& logger)
    : _container(container)
    , _configQueryHelpers(configQueryHelpers)
    , _appGlobalState(appGlobalState)
    , _signalBus(signalBus)
    , _logger(logger) {}

std::string_view MapObjectFactory::ClassNameKey() const {
    if (_appGlobalState.BuilderOrVisit()) return "builder_class_name";
    return _appGlobalState.BattleOrReplay() ? "battle_class_name" : "";
}

Ref<MapObject> MapObjectFactory::CreateByClassName(std::string_view className) {
    // No configuration may ask for a hero's drone.
    if (className == "HeroDrone") return nullptr;
    // Configurations may write this one name differently from the class, so it is translated
    // before the lookup.
    const ClassInfo* type = ClassInfo::Named(className == "BlackHolePerk" ? "BlackHoleDefencePerk" : className);
    // Other kinds of classes can be found by name too; one that is not a map object is refused
    // before anything is made.
    if (!type || !type->IsA(ClassInfo::Of<MapObject>())) return nullptr;
    return As<MapObject>(type->Make(_container));
}

Ref<MapObject> MapObjectFactory::CreateBuilding(const Ref<Dictionary>& objData, int32_t objId) {
    const auto number = [&](std::string_view key, int32_t missing = 0) {
        return DictionaryUtils::GetIntOrDefault(objData.get(), key, missing);
    };
    const int32_t code = number("code");
    Dictionary* item = _configQueryHelpers.GetConfigItemByCode(code);
    if (!item) return nullptr;
    const std::string_view key = ClassNameKey();
    if (key.empty()) {
        zoLog::Error(this, "MapObject.CreateBuilding => Application is in wrong state. Obj data: " +
                               DictionaryUtils::ToZoJson(objData));
        _signalBus.Fire(RestartAppSignal{.DropSavedActions = true});
        return nullptr;
    }
    Ref<MapObject> object = CreateByClassName((*item)[key].ToText());
    if (!object) return nullptr;
    if (_appGlobalState.BattleOrReplay() && DebugTool::RecoverOpponentMines && Feature::TestServer())
        RecoverMine(*object, *item, *objData);

    // Without an entry the object keeps the state it was made with.
    if (objData->Contains("state")) object->SetState(number("state"));
    Identify(*object, ConfigSections::items, *item, objId, code);
    object->SetAt(number("at"));
    // The second map coordinate comes from "z" where the data has it, else from "y": x 3 and y 7
    // give (3, 7), and with a z of 9 they give (3, 9).
    object->SetPosition({number("x"), objData->Contains("z") ? number("z") : number("y")});
    // Comes last, so that the object already has its item, id, code, state and place when it reads
    // the rest.
    object->Initialize(*objData);
    return object;
}

Ref<Unit> MapObjectFactory::CreateUnit(int32_t unitCode, std::string_view fixedClassName) {
    const std::string_view key = ClassNameKey();
    if (key.empty()) {
        zoLog::Error("MapObject.CreateUnit", "Application is in wrong state");
        _signalBus.Fire(RestartAppSignal{.DropSavedActions = true});
        return nullptr;
    }
    ConfigSections section{};
    Dictionary* item = _configQueryHelpers.GetConfigAllUnitsByCode(unitCode, section);
    if (!item) {
        _logger.Write(LogLevel::Warning, Format("Unit with code {0} missing in config", unitCode));
        return nullptr;
    }
    // A class name fixed by the caller skips both checks. Otherwise a missing key is an exception,
    // while a key that is there without a value is a warning and gives no unit.
    if (fixedClassName.empty() && !item->Contains(key))
        throw InvalidOperationError(Format("Unit {0} has no \"{1}\"", unitCode, key));
    if (fixedClassName.empty() && (*item)[key].IsNone()) {
        _logger.Write(LogLevel::Warning, Format("Unit {0} is null", key));
        return nullptr;
    }
    const std::string className = fixedClassName.empty() ? (*item)[key].ToText() : std::string(fixedClassName);
    const Ref<MapObject> object = CreateByClassName(className);
    if (!object) throw InvalidOperationError("Class name " + className + " not found");
    // The section was filled in by the lookup above. A unit has no id from a world here, hence -1.
    Identify(*object, section, *item, /*objectId=*/-1, unitCode);
    return As<Unit>(object);
}

static const RegisteredService<MapObjectFactory> service;

} // namespace orvanta
