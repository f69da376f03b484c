/*
 * Carries a list of world changes into the objects, sounds, hints and signals of the home view.
 * Read sends each change down a fixed chain of steps, and a step that returns false stops the
 * chain for that change alone. Steps either act on the view at once or set members, which
 * AfterFirstPass and TellOthers later turn into single calls and signals. The steps share
 * _objectId, so the order of the list matters: research and the spending sound look at the object
 * that was noted last. New values of map objects are gathered in _objData and worked off by id
 * once the list is read.
 */
#include "views/base/WorldChangesApplier.h"

#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/CardSignals.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/FactorySignals.h"
#include "app/signals/PassSignals.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/LaboratoryBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/defences/Generator.h"
#include "battle/heroes/Hero.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "debug/console/DebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/army/AllUnits.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/hud/MainBuilderTool.h"

namespace orvanta {

namespace {

// Positive when the value has grown. A change from 500 to 380 gives -120, so callers tell a gain
// from a loss by the sign.
int32_t Delta(const ChangeValue& change) {
    return change.Value - change.OldValue;
}

bool Is(const ChangeValue& change, std::string_view section, std::string_view object, std::string_view name) {
    return change.Class == section && change.Object == object && change.Name == name;
}

// A key that is not a number gives -1, the value _objectId starts with when no object has been
// noted.
int32_t ObjectIdOf(const ChangeValue& change) {
    return Strings::ParseInt(change.Object).value_or(-1);
}

// There is room again, which a red bubble would else tell only after its turn has come.
void LookAtCollectBubblesSoon(const MapView& view) {
    for (const Ref<MapObject>& collector : view.Collectors) {
        // Spaceport storages are passed over, so their check is not brought forward.
        if (!As<SpaceportStorageBuilderMapObject>(collector.get())) collector->ResetCollectChecked();
    }
}

// Finds the code that goes with the skin class and puts both on the object. ApplySkin sets up or
// instantiates the object afterwards, so that it is built with the new skin.
void Wear(MapObject& obj, int32_t skinClass) {
    const int32_t code = SkinsHelper::GetSkinCode(skinClass, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true);
    obj.SetSkinCode(skinClass, code, /*raiseSkinChanged=*/true);
}

} // namespace

// The parameter has been moved from by the time _resetHighlight is set, so the test reads the
// member. This works because _changes is declared before _resetHighlight, and members are
// initialised in the order of their declaration.
WorldChangesApplier::WorldChangesApplier(HomeMapView& view, Changes changes)
    : _view(view)
    , _changes(std::move(changes))
    , _specialResource(
          SpecialEventsHelper::GetSpecialEventResourceType(SpecialEventsHelper::GetCurrentSpecialEventCode()))
    , _resetHighlight(!_changes.empty()) {}

void WorldChangesApplier::Apply() {
    // The whole list is read before _objData is worked off, so an object whose code and state both
    // changed meets both keys together in the second pass.
    for (const Ref<ChangeValue>& change : _changes) Read(*change);
    AfterFirstPass();
    for (const auto& [id, keys] : _objData) {
        // The lookup happens when the id has its turn, so it sees what earlier turns have added or
        // removed. The Ref keeps the object alive while UpdateObject may take it off the map.
        if (const Ref<MapObject> obj = _view.GetObjOrAsteroidById(id))
            UpdateObject(*obj, id, *keys);
        else
            AddObject(id, keys);
    }
    AfterSecondPass();
    TellOthers();
}

MainBuilderTool* WorldChangesApplier::BaseTool() const {
    return _view.RootToolAs<MainBuilderTool>();
}

// Heroes are matched by code, not by id, so the caller must pass the code that the hero in the
// view carries now. Gives null when there is no match.
MapObject* WorldChangesApplier::FindDefenderHero(int32_t code) const {
    const auto hero = std::ranges::find(_view.DefenderHeroes, code, &MapObject::Code);
    return hero != _view.DefenderHeroes.end() ? hero->get() : nullptr;
}

// False when there is no chamber, so a caller that got true may use _view.EvolutionChamber without
// a test of its own.
bool WorldChangesApplier::IsEvolutionChamber(int32_t objectId) const {
    return _view.EvolutionChamber && _view.EvolutionChamber->ObjectId() == objectId;
}

// The two note steps come first, so what they record is kept even if a later step stops the
// change. ApplyResearch comes last because it relies on the _objectId and the done flags that this
// change and the earlier ones have left.
void WorldChangesApplier::Read(const ChangeValue& change) {
    NoteOffersCardsAndPass(change);
    NotePortSeasonAndLevel(change);
    if (!ApplySkin(change)) return;
    if (change.Class == WorldSections::Buffs || (change.Class == WorldSections::Cards && change.Name == "code"))
        _buffsChanged = true;
    if (!ApplySection(change)) return;
    if (change.Object == "upgrades") ApplyResearch(change);
    if (change.Class == "client_values" && change.Object == "zikkurat_tutorial") _resetHighlight = false;
}

void WorldChangesApplier::NoteOffersCardsAndPass(const ChangeValue& change) {
    if (Is(change, "smart_offer", "common", "code") || Is(change, "first_offer", "common", "code"))
        _promoChanged = true;
    if (change.Class == WorldSections::Cards && change.Name == "code") _cardCode = change.Value;
    // Here the object key names the card and not the value. A key that is not a number keeps the
    // card noted before.
    if (change.Class == WorldSections::Cards && change.Name == "activated")
        _activatedCard = Strings::ParseInt(change.Object).value_or(_activatedCard);
    if (Is(change, "pass", "season", "id")) _seasonChanged = true;
    if (Is(change, "pass", "reward", "claimed")) _rewardId = change.Value;
    // Both kinds of claim share _rewardId, so the last one in the list wins, and a single golden
    // claim marks the reward as golden.
    if (Is(change, "pass", "reward", "claimed_golden")) {
        _rewardId = change.Value;
        _isGoldenReward = true;
    }
    // Only a gain is noted: from 40 to 55 gives 15, while spending tokens leaves the member as it
    // was.
    if (Is(change, "pass_tokens", "tokens", "count") && Delta(change) >= 1) _tokensReceived = Delta(change);
}

void WorldChangesApplier::NotePortSeasonAndLevel(const ChangeValue& change) {
    // The creation is started here and not waited for, so reading the list goes on meanwhile.
    if (Is(change, "galactic_port", "data", "built") && change.Value == 1) _view.CreateGalacticPortObject().Forget();
    if (Is(change, "galactic_port", "data", "seed")) _view.SetGalacticPortRefreshedNotSeen();
    if (Is(change, "pass", "season", "golden")) _view.UpdateOrvantaPassBubble();
    if (change.Class == "pass" && change.Object == "season") _passChanged = true;
    if (Is(change, "user", "stats", "level")) _levelChanged = true;
    if (change.Name == "cc_cannon") _cannonChanged = true;
    // ApplyHeroCode sees this flag only if the inventory change stands before the hero's change in
    // the list.
    if (change.Class == WorldSections::InventoryGeneral && change.Name == "count") _isInstant = true;
}

// Changes of other names pass through with true. A hero's change names its id in the world, so the
// code is read from there and then matched with a defender hero, while a map object is found by
// its id directly. If the wearer is not found, false keeps the change from ApplySection, and its
// key does not reach _objData.
bool WorldChangesApplier::ApplySkin(const ChangeValue& change) {
    if (change.Name != "skin") return true;
    if (change.Class == WorldSections::Heroes) {
        MapObject* hero =
            FindDefenderHero(_view._libModel->GetFromOurWorldNoDry(WorldSections::Heroes, change.Object, "code"));
        if (!hero) return false;
        Wear(*hero, change.Value);
        // The switch only decides whether the new model is made at once or in the background.
        // OnStateChanged follows in both cases without waiting for it.
        if (DebugTool::EnableAsyncInstantiateUnits)
            hero->InstantiateUnitInSamePositionAndRotationAsync({}, _view.DestroyToken()).Forget();
        else
            hero->InstantiateUnitInSamePositionAndRotation();
        hero->OnStateChanged();
        _buffsChanged = true;
    } else if (change.Class == WorldSections::Map) {
        MapObject* obj = _view.FindObjectById(ObjectIdOf(change));
        if (!obj) return false;
        Wear(*obj, change.Value);
        obj->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, _view.CancellationToken).Forget();
        _buffsChanged = true;
    }
    return true;
}

// False can come only from the hero and army steps, whose results are returned directly. It keeps
// Read from going on to ApplyResearch.
bool WorldChangesApplier::ApplySection(const ChangeValue& change) {
    if (change.Class == WorldSections::Heroes && change.Name == "code") return ApplyHeroCode(change);
    if (change.Class == WorldSections::Army || change.Class == WorldSections::ZergBaseFactoryUnits)
        return ApplyArmy(change);
    if (change.Class == WorldSections::Map) _objectId = AddMapChangesToObjectData(change);
    if (change.Class == WorldSections::Skins && change.Name == "enabled") _view.UpdateShipTexture();
    if (change.Class == "containers") _view._libModel->CheckAndAddContainersToInbox();
    if (change.Class == WorldSections::User) ApplyUser(change);
    if (Is(change, "client_values", "start_tutorial", "completed") && change.Value == 1)
        _view.UpdatesOnTutorialComplete();
    return true;
}

// An old value of 0 means a hero who was not there before, and only the id is noted. Otherwise the
// hero in the view still has the old code: for a change from 101 to 102 the search has to use 101,
// and UpdateHero gets the change to bring in the new one.
bool WorldChangesApplier::ApplyHeroCode(const ChangeValue& change) {
    if (change.OldValue == 0) {
        _newHeroId = change.Object;
        return true;
    }
    const Ref unit(As<Unit>(FindDefenderHero(change.OldValue)));
    if (!unit) return false;
    _view.UpdateHero(*unit, change);
    if (const auto hero = As<Hero>(unit); _isInstant && hero && hero->Heroplace) hero->Heroplace->OnStateChanged();
    return true;
}

void WorldChangesApplier::ApplyUser(const ChangeValue& change) {
    if (change.Object == "shop_inventory") _view._libModel->UpdateInventoryInbox();
    if (change.Object == "resources") ApplyResource(change);
    if (change.Object == "limit_seen_for_cc") {
        if (MainBuilderTool* tool = BaseTool()) tool->UpdateShopCategoriesSeen();
        _resetHighlight = false;
    }
    if (change.Object == "limits" && MapView::ResourceChanged(change)) {
        _view.CheckHarvesters();
        LookAtCollectBubblesSoon(_view);
    }
    // The extra builder must have risen: going from 0 to 1 makes a drone, going back to 0 does
    // not. One drone is made for each such change, whatever the size of the step.
    const bool moreBuilders = (change.Object == "limits" && change.Name == "builders") ||
                              (change.Name == "extra_builder_available" && Delta(change) > 0);
    if (moreBuilders) _view.CreateAndInstantiateDrone(/*target=*/nullptr, /*bot=*/false);
    if (Is(change, "user", "tutor", "completed") && change.Value == 1) _view.UpdatesOnTutorialComplete();
    if (change.Object == "units") {
        _view.UpdateFactoriesLights();
        _reinforcementChanged = true;
    }
    if (Is(change, "user", "stats", "last_activity")) _view.RefreshSocialAchievements();
    if (Is(change, "user", "stats", "active_heroes")) _reinforcementChanged = true;
    if (Is(change, "user", "stats", "paying")) _paying = change.Value;
    // The pointer leads into _changes, which is const and lives as long as this object, so
    // AfterFirstPass can still read both values through it.
    if (Is(change, "user", "store_subscription", "active")) _storeSubscription = &change;
    // Every change that gets here asks for the refresh, and AfterFirstPass does it once however
    // many there were.
    _statsChanged = true;
}

void WorldChangesApplier::ApplyResource(const ChangeValue& change) {
    const int32_t delta = Delta(change);
    // A name outside ResourceType gives no value. Such a change is left out of _resources, does
    // not count as spending and cannot equal _specialResource.
    const std::optional<ResourceType> type = EnumNamed<ResourceType>(change.Name);
    if (type) _resources.emplace_back(delta, *type);
    if (type == _specialResource) _specialResourceDelta = delta;
    _view.UpdateUpgradeBubbles();
    _view.RefreshLaboratoryHint();
    _view.RefreshEvolutionChamberHint();

    if (change.Name == "spice") _spiceChanged = true;
    if (change.Name == "zo_coins") _coinsDelta = delta;
    if ((change.Name == "spice" || change.Name == "zo_coins") && delta >= 1)
        MasterAudioHelper::Play2DSound("gui", "buy_rubin");
    if (change.Name == "zerg_unit_exp") {
        _zergExperienceDelta = delta;
        _zergExperienceChanged = true;
    }
    // A fall in a known resource, such as 500 to 380, marks the whole list as spending. In other
    // cases Zav may be called, but not after a change of spice, which is why _spiceChanged has to
    // be set above this test.
    if (type && change.Value < change.OldValue)
        _anythingSpent = true;
    else if (!_spiceChanged && _view._userInfo->level <= MapView::MAX_LEVEL_CHECK_TO_CALL_ZAV)
        _view.TryToCallZav();
    if (MapView::ResourceChanged(change)) {
        _view.UpdateStoragesPrefabs();
        if (delta < 0) LookAtCollectBubblesSoon(_view);
    }
    _reinforcementChanged = true;
}

bool WorldChangesApplier::ApplyArmy(const ChangeValue& change) {
    _view.UpdateFactoriesLights();
    if (change.Class == WorldSections::ZergBaseFactoryUnits) {
        if (change.Name == "total")
            _statsChanged = true;
        else
            _view.ZergBaseUnitsChanges(change);
    }
    // Only a "count" change lets ApplyUnitCount decide whether the work goes on. Other names give
    // true.
    return change.Name != "count" || ApplyUnitCount(change);
}

// A unit has come or gone. The list also tells whose queue has changed, and that building shows it.
bool WorldChangesApplier::ApplyUnitCount(const ChangeValue& change) {
    const Ref<ChangeValue> queue = _changes.FindChange([](const ChangeValue& other) {
        return other.Class == WorldSections::FactoryUnits || other.Class == WorldSections::ZergBaseFactoryUnits;
    });
    // Without a queue in the list, _objectId stays as earlier changes left it, and the building is
    // looked for under that id.
    if (queue) _objectId = ObjectIdOf(*queue);
    MapObject* onMap = _view.FindObjectById(_objectId);
    const auto zerg = std::ranges::find(_view.ZergFactories, _objectId, &MapObject::ObjectId);
    // The condition covers both tests: an object on the map wins, and a zerg factory with the same
    // id is taken only when there is none. If neither exists the result is null, and no building
    // has anything to show.
    MapObject* producer = onMap || zerg == _view.ZergFactories.end() ? onMap : zerg->get();
    if (!producer) return true;

    const auto* factory = As<FactoryBuilderMapObject>(producer);
    if (factory && factory->ProductionType() == "units") {
        _view.UpdatesForUnitsChanges(_objectId, change);
    } else if (onMap && factory && factory->ProductionType() == "perks") {
        if (Delta(change) >= 1) MasterAudioHelper::Play2DSound("perks", "ready");
    } else if (IsEvolutionChamber(_objectId)) {
        // A count that has not grown is no finished research, so the work on this change ends
        // here.
        if (Delta(change) < 1) return false;
        // The exchange sets the flag and gives its former value, so several grown counts complete
        // the research only once. ApplyResearch tests the same flag.
        if (!std::exchange(_evolutionDone, true))
            _view.OnEvolutionChamberResearchComplete(_view.EvolutionChamber.get());
    } else if (As<LaboratoryBuilderMapObject>(onMap)) {
        if (Delta(change) < 1) return false;
        const int32_t newCode = _view.UpdateUnitsAfterUpgrade(_changes, change);
        // Each grown count has its units updated above, but the completion that follows belongs to
        // the first one only.
        if (std::exchange(_laboratoryDone, true)) return true;
        AllUnits::UpdateUnit(newCode);
        _view.OnResearchComplete(onMap);
    }
    return true;
}

// Shares _laboratoryDone and _evolutionDone with ApplyUnitCount, so one list completes a research
// once, whichever of the two comes first. The building is the one under _objectId, so the change
// that names it must have been read before. An instant upgrade from the inventory updates the unit
// without completing anything at a building.
void WorldChangesApplier::ApplyResearch(const ChangeValue& change) {
    _upgradesChanged = true;
    MapObject* laboratory = As<LaboratoryBuilderMapObject>(_view.FindObjectById(_objectId));
    if (!_laboratoryDone && laboratory) {
        AllUnits::UpdateAllUnits();
        _view.OnResearchComplete(laboratory);
        _laboratoryDone = true;
    } else if (!_evolutionDone && _objectId != -1 && IsEvolutionChamber(_objectId)) {
        _view.OnEvolutionChamberResearchComplete(_view.EvolutionChamber.get());
        _evolutionDone = true;
    } else if (InventoryHelper::HasUnitInstantUpgradeChanges(_changes)) {
        AllUnits::UpdateUnit(change.Value);
    }
    // Under "upgrades" the key is a class id and the value is its code. If key 12 goes to 1203,
    // the config is looked up by 1203 and the signal carries 12. Values that are no unit's code
    // send nothing.
    if ((_laboratoryDone || _evolutionDone) && _view._configQueryHelpers->GetConfigUnitByCode(change.Value))
        _view._signalBus->Fire(Factory_UnitUpgradedSignal{Strings::ParseInt(change.Name).value_or(0)});
}

// Collects the new values by object: the code and state of object 7 land in one dictionary, and a
// name that comes twice keeps its last value. The object may still be missing from the view, so
// the sounds and the shop counter below do not depend on it.
int32_t WorldChangesApplier::AddMapChangesToObjectData(const ChangeValue& change) {
    const int32_t id = ObjectIdOf(change);
    Ref<Dictionary>& keys = _objData[id];
    if (!keys) keys = New<Dictionary>();
    keys->Set(change.Name, change.Value);

    MapObject* obj = _view.GetObjOrAsteroidById(id);
    // The cache is emptied first, so that the steps below do not work with config values from
    // before the change.
    if (obj) obj->ClearConfigCache();
    if (As<SpaceportStorageBuilderMapObject>(obj)) _view.UpdateAsteroids(_view.CancellationToken).Forget();
    if (As<FactoryZergBaseBuilderMapObject>(obj)) _view.UpdateFactoriesLights();
    if (auto* center = As<CCWithCannonBuilderMapObject>(obj); center && change.Name == "cc_cannon")
        center->InitCannon();
    if (auto* generator = As<Generator>(obj); generator && change.Name == "attacks_left")
        generator->OnAttacksLeftChanged();
    // A boost that ends has the value 0: it makes no sound, but the object still has to check
    // itself.
    if (change.Name == "boost_till") {
        if (change.Value > 0) MasterAudioHelper::Play2DSound("gui", "acceleration_crystals");
        if (obj) obj->CheckBoost(/*fade=*/true);
    }
    if (auto* place = As<HeroplaceBuilderMapObject>(obj); place && change.Name == "dont_defend") place->SetHeroState();
    if (change.Name == "not_upgraded" && change.Value == 0 && BaseTool()) BaseTool()->DecrementShopCounter();
    return id;
}

void WorldChangesApplier::AfterFirstPass() {
    SignalBus& signals = *_view._signalBus;
    _view.TryShowNewZergUnit(_zergExperienceChanged, _upgradesChanged, _objectId, _zergExperienceDelta);
    if (_seasonChanged) signals.Fire<PassSeasonChangedSignal>();
    if (_rewardId >= 1) signals.Fire(PassRewardClaimedSignal{_rewardId, _isGoldenReward});
    if (_buffsChanged) _view.RefreshBuffs();
    // The first spice entry of the list is the one that counts, and only a gain is reported.
    const auto spice = std::ranges::find(_resources, ResourceType::spice, &CostValueType::Type);
    if (spice != _resources.end() && spice->Value >= 1) _view.OnDeduvaReceived(spice->Value);
    if (_tokensReceived >= 1) signals.Fire(OrvantaPassTokensReceivedSignal{_tokensReceived});
    if (_statsChanged) {
        _view.OnResourcesChanged();
        _view.OnStatsChanged();
    }
    if (_passChanged) _view.OnOrvantaPassChanged();
    // What the arrow leads to has its price. Work that ends meanwhile leaves it to the player.
    if (_resetHighlight && (_anythingSpent || !_view._libModel->TutorialCompleted()))
        _view.ResetHighlightClassAndAction();
    // The object noted last is taken for the one that was paid for, and it can ask for silence. If
    // it is not on the map, the sound plays.
    const MapObject* spender = _view.FindObjectById(_objectId);
    if (_anythingSpent && !(spender && spender->IgnoreResChangedSound()))
        MasterAudioHelper::Play2DSound("gui", "change_resources");
    if (_coinsDelta >= 1) _view.OnZoCoinsReceived(_coinsDelta);
    if (_promoChanged) signals.Fire<PromoOffersChangedSignal>();
    if (_storeSubscription)
        signals.Fire(ActiveStoreSubscriptionChangedSignal{_storeSubscription->OldValue, _storeSubscription->Value});
}

// Runs after both passes, and objects are made again before ApplyChangesSignal goes out, so
// listeners meet a view that has already followed the list. They get a clone instead of the
// applier's own list. An empty list sends no such signal, but OnApplyChanges is still called.
void WorldChangesApplier::TellOthers() {
    SignalBus& signals = *_view._signalBus;
    if (_cardCode >= 1) signals.Fire(CardUpgradedSignal{_cardCode});
    if (_activatedCard >= 1) signals.Fire(CardActivatedSignal{_activatedCard});
    if (_paying >= 1) signals.Fire(PayingChangedSignal{_paying});
    _view.ReCreateMapObjects(_toReCreate);
    if (!_changes.empty()) signals.Fire(ApplyChangesSignal{_changes.GetClone()});
    _view.OnApplyChanges(_changes);
}

} // namespace orvanta
