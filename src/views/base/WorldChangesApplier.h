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
    int32_t AddMapChangesToObjectData(const ChangeValue& change);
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

    // It holds the new values of each object's keys.
    OrderedMap<int32_t, Ref<Dictionary>> _objData;
    // The latest change was about this object. Research and sounds ask for it.
    int32_t _objectId = -1;
    std::vector<CostValueType> _resources;
    int32_t _specialResourceDelta = 0, _zergExperienceDelta = 0, _coinsDelta = 0, _tokensReceived = 0;
    int32_t _cardCode = 0, _activatedCard = 0, _rewardId = 0, _paying = 0;
    std::string _newHeroId;
    // When there is none, the subscription stays as it was.
    const ChangeValue* _storeSubscription = nullptr;
    // An item of the inventory was spent, which is how an instant upgrade arrives.
    bool _isInstant = false;
    bool _promoChanged = false, _seasonChanged = false, _passChanged = false, _isGoldenReward = false;
    bool _levelChanged = false, _cannonChanged = false, _buffsChanged = false, _statsChanged = false;
    bool _spiceChanged = false, _zergExperienceChanged = false, _anythingSpent = false, _upgradesChanged = false;
    bool _laboratoryDone = false, _evolutionDone = false, _resetHighlight, _reinforcementChanged = false;

    // The building site of these objects is set down.
    HomeMapView::SharedObjects _buildingSet = std::make_shared<MapObjectList>();
    // The building site of these objects is there at once.
    MapObjectList _workSet;
    // These objects need no building site.
    MapObjectList _toInstantiate;
    std::vector<int32_t> _toReCreate;
    Ref<MapObject> _upgradedFactory;
    bool _deploysBuildsites = false, _isUpgrade = false, _syncPositions = false;
    bool _factoriesChanged = false, _factoryFinished = false, _labAdded = false, _heightsChanged = false;
};

} // namespace orvanta
