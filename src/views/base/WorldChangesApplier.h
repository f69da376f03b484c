#pragma once

#include "model/world/ChangeValue.h"
#include "model/world/CostValueType.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

class MainBuilderTool;

// Makes the home base follow one list of changes. The first pass goes through the list: it does all that concerns no
// single object and gathers the changed keys of each object. The second pass makes, removes and renews the objects.
// What many changes ask for is only noted in the passes, and done once after each.
class WorldChangesApplier : public RefCounted {
public:
    WorldChangesApplier(HomeMapView& view, Changes changes);
    void Apply();

private:
    // The first pass: WorldChangesApplier.cpp. A step that gives false ends the work on its change.
    void Read(const ChangeValue& change);
    void NoteOffersCardsAndPass(const ChangeValue& change);
    void NotePortSeasonAndLevel(const ChangeValue& change);
    bool ApplySkin(const ChangeValue& change);
    bool ApplySection(const ChangeValue& change);
    bool ApplyHeroCode(const ChangeValue& change);
    void ApplyUser(const ChangeValue& change);
    void ApplyResource(const ChangeValue& change);
    bool ApplyArmy(const ChangeValue& change);
    bool ApplyUnitCount(const ChangeValue& change);
    void ApplyResearch(const ChangeValue& change);
    int32_t AddMapChangesToObjectData(const ChangeValue& change); // it gives the id of the object
    void AfterFirstPass();
    MapObject* FindDefenderHero(int32_t code) const;
    bool IsEvolutionChamber(int32_t objectId) const;
    MainBuilderTool* BaseTool() const;

    // The second pass: WorldChangesApplier.Objects.cpp. A step that gives false has taken its object off the map.
    void AddObject(int32_t id, const Ref<Dictionary>& keys);
    void NoteNewObject(MapObject& obj);
    void UpdateObject(MapObject& obj, int32_t id, Dictionary& keys);
    bool ChangeCode(MapObject& obj, int32_t id, Dictionary& keys, MapView::MainChangesFlags& flags);
    bool ChangeState(MapObject& obj, int32_t id, int32_t state);
    bool ChangeHeroplaceState(MapObject& obj, GameObjectState* previous, GameObjectState* next);
    void CancelBuilding(MapObject& obj);
    void StartBuilding(MapObject& obj);
    void FinishBuilding(MapObject& obj);
    void TakeUpgradedFactory(MapObject* factory);
    void DeployBuildsiteForUpgrade(MapObject& obj);
    void AddToBuildingSet(MapObject& obj);
    void AfterSecondPass();
    void TellOthers();

    HomeMapView& _view;
    const Changes _changes;
    const ResourceType _specialResource;

    OrderedMap<int32_t, Ref<Dictionary>> _objData; // the new values of each object's keys
    int32_t _objectId = -1;                        // that the latest change was about; research and sounds ask for it
    std::vector<CostValueType> _resources;         // by how much each has changed
    int32_t _specialResourceDelta = 0, _zergExperienceDelta = 0, _coinsDelta = 0, _tokensReceived = 0;
    int32_t _cardCode = 0, _activatedCard = 0, _rewardId = 0, _paying = 0;
    std::string _newHeroId;
    const ChangeValue* _storeSubscription = nullptr; // none: it stays as it was
    bool _isInstant = false; // an item of the inventory was spent, which is how an instant upgrade arrives
    bool _promoChanged = false, _seasonChanged = false, _passChanged = false, _isGoldenReward = false;
    bool _levelChanged = false, _cannonChanged = false, _buffsChanged = false, _statsChanged = false;
    bool _spiceChanged = false, _zergExperienceChanged = false, _anythingSpent = false, _upgradesChanged = false;
    bool _laboratoryDone = false, _evolutionDone = false, _resetHighlight, _reinforcementChanged = false;

    // Objects whose building site is still to be set down
    HomeMapView::SharedObjects _buildingSet = std::make_shared<MapObjectList>();
    MapObjectList _workSet;       // theirs is there at once
    MapObjectList _toInstantiate; // they need none
    std::vector<int32_t> _toReCreate;
    Ref<MapObject> _upgradedFactory;
    bool _deploysBuildsites = false, _isUpgrade = false, _syncPositions = false;
    bool _factoriesChanged = false, _factoryFinished = false, _labAdded = false, _heightsChanged = false;
};

} // namespace orvanta
