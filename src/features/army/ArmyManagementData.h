#pragma once

#include "config/ColorsValues.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/OrderedMap.h"
#include "features/army/ReinforcementInputData.h"
#include "features/zerg/ZergCellData.h"
#include "model/world/CostValueType.h"
#include "model/world/ReinforceData.h"
#include "sync/records/DeployedUnits.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

class FactoryBuilderMapObject;
class HeroplaceBuilderMapObject;
class SquadBuilderMapObject;

class ArmyManagementSection : public RefCounted, public IScrollItemData { // the page, or a part of it; none has a name
public:
    std::string Name() const override { return {}; }
};

class ArmyManagementData : public ArmyManagementSection { // the whole page of the army's management
public:
    enum class DataType : int32_t { army = 0, energy = 1, heroes = 2, squad = 3, ruzoz = 4, larva = 5, zergsarmy = 6 };

    std::map<DataType, Ref<ArmyManagementSection>> Data;

    template <class Section> Ref<Section> Find(DataType type) const {
        const auto entry = Data.find(type);
        return entry != Data.end() ? As<Section>(entry->second) : nullptr;
    }
};

class ArmyOrEnergyData : public ArmyManagementSection { // how full an army, the ship or the incubator is
public:
    ArmyManagementData::DataType DataType{};
    ReinforcementInputData::VisualMode VisualMode{};
    orvanta::ReinforceData ReinforceData;
    std::vector<Ref<DeployedUnits>> Units; // missing or, with FinishNow, being made
    std::vector<Ref<AvailableTechnologyItem>> ReadyUnits;
    OrderedMap<ResourceType, Ref<CostValueType>> Costs;
    int32_t CurrentValue = 0, MaxValue = 0;
    bool FinishNow = false; // the costs finish what is being made
    ColorsValues IndicatorColor = ColorsValues::None;
    std::vector<Handle<FactoryBuilderMapObject>> Factories;
    bool ShipActivated = false, ShipCanBeActivated = false, ShowReinforcementHelp = false;
    std::vector<Ref<SkinItem>> Skins;

    bool Full() const { return IndicatorColor == ColorsValues::Green && Costs.Count() == 0; }
};

class ArmyManagementHeroData : public RefCounted {
public:
    int32_t ClassID = 0;
    std::vector<Ref<SkinItem>> SkinData; // his own look first
    Handle<HeroplaceBuilderMapObject> Heroplace;
    std::string Name;

    bool isReady() const;
};

class ArmyManagementHeroes : public ArmyManagementSection {
public:
    std::vector<Ref<ArmyManagementHeroData>> HeroesData;
};

class ArmyManagementRuzoz : public ArmyManagementSection {
public:
    std::vector<Ref<ZergCellData>> ZergData;
};

class SquadManagementData : public ArmyManagementSection {
public:
    std::vector<Ref<AvailableTechnologyItem>> Units; // given by the squad
    Handle<SquadBuilderMapObject> Squad;
};

} // namespace orvanta
