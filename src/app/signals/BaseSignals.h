/*
 * Plain carriers for news of the own base: a sender fills in a field and listeners read it. The
 * object and tool pointers are raw and start as null, so a signal keeps nothing alive.
 */
#pragma once
// The objects and tools of the own base.

namespace orvanta {

struct CardItem;
class MainBuilderTool;
class MapObject;
class SelectModuleMVVMTool;
class SelectObjectTool;
class UpgradeBuildingTool;

class UpgradeFinishedSignal { // of a building, or its construction
public:
    orvanta::MapObject* MapObject = nullptr;
};

class ModulesChangedSignal {
public:
    // Being a set, it holds a building once however many of its modules changed, and lists the ids
    // in ascending order.
    std::set<int32_t> MapIds;
};

class ModuleWasSetSuccessfullySignal {
public:
    CardItem* Module = nullptr;
};

class SelectModuleInfoShownSignal {
public:
    SelectModuleMVVMTool* Tool = nullptr;
};

class UpgradeBuildingsInfoShownSignal {
public:
    UpgradeBuildingTool* Tool = nullptr;
};

class SelectObjectToolActionsShownSignal {
public:
    SelectObjectTool* Tool = nullptr;
};

class MainBuilderToolInitializedSignal {
public:
    MainBuilderTool* Tool = nullptr;
};

class MainBuilderToolChildRemovedSignal {
public:
    MainBuilderTool* Tool = nullptr;
};

class ShipActivatedTutorialCompletedSignal {};

} // namespace orvanta
