/*
 * Turns a card's configuration into behaviours that attach a bomb to the building holding the
 * card. Module forwards setup, clearing and queries to its behaviours; the shared base creates the
 * bomb and, in a battle, listens for the building's fall, while the two subclasses decide whether
 * the bomb starts armed and what the fall does to it. Setup waits for the map, so Clear can run in
 * the middle of it, and `_mapView` is how the two notice that.
 */
#include "battle/results/Module.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/defences/BombBattleMapObject.h"
#include "core/collections/DictionaryUtils.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

namespace {

class BombModuleBehavior : public IModuleBehavior, public IModuleMapObjectCreatable { // It puts a bomb on the building.
public:
    // The bomb code is dereferenced here, so the configuration must have one; Module's constructor
    // checks that first.
    explicit BombModuleBehavior(const ModuleData& data)
        : _cardId(data.CardId)
        , _bombCode(*data.Config.BombCode)
        , _state(data.State) {}

    Task<> Setup(Ref<MapView> mapView, Ref<MapObject> mapObject, CancellationToken token) override;
    void Clear() override;
    std::vector<std::string> GetActionsForSelectedObjectPanel() const override {
        if (_state == ObjectStates::Broken) return {"rearm_all"};
        return {};
    }
    std::vector<std::string> GetPrewarmLabels() const override { return {std::to_string(_bombCode)}; }
    MapObject* GetModuleMapObject() const override { return _bomb.get(); }
    MapObject* GetModuleHolderMapObject() const override { return _holder.get(); }

private:
    virtual bool IsArmedOnStart() const = 0;
    virtual void OnHolderDestroyed(BattleMapView& battle, BombBattleMapObject& bomb, int64_t time) = 0;
    void HolderFell(MapObject& holder, int64_t time);

    int32_t _cardId, _bombCode;
    int32_t _state;
    MapView* _mapView = nullptr; // It clears its modules before it goes.
    Ref<MapObject> _holder;
    Ref<BombBattleMapObject> _bomb;
};

Task<> BombModuleBehavior::Setup(Ref<MapView> mapView, Ref<MapObject> mapObject, CancellationToken token) {
    _mapView = mapView.get();
    _holder = mapObject;
    const auto record = New<Dictionary>();
    record->Set("code", _bombCode);
    record->Set("state", _state);
    record->Set("x", mapObject->Position().x);
    record->Set("y", mapObject->Position().y);
    const Ref<MapObject> made =
        co_await mapView->AddModuleMapObject(record, /*shouldInstantiate=*/true, _cardId, token);
    // Clear sets `_mapView` to null. It could not remove this object, because `_bomb` was still
    // empty, so it is removed here through the parameter.
    if (made && !_mapView) co_return mapView->ProcessDestroyObject(made.get()); // The card has left meanwhile.
    _bomb = dynamic_cast<BombBattleMapObject*>(made.get());
    if (!_bomb) co_return;

    if (dynamic_cast<BuilderMapView*>(_mapView)) _bomb->SetParent(_holder.get());
    // Outside a battle the bomb is just shown, and the building's fall is not followed.
    if (token.IsCancelled() || !dynamic_cast<BattleMapView*>(_mapView)) co_return;
    if (!IsArmedOnStart()) _bomb->ActiveOnStart = false;
    // Added last, when `_bomb` is known to be set, since HolderFell dereferences it without a
    // test.
    _holder->Destroyed.Add(this, &BombModuleBehavior::HolderFell);
}

void BombModuleBehavior::HolderFell(MapObject&, int64_t time) {
    // The cast holds because Setup subscribes in a BattleMapView alone. A bomb already deactivated
    // is left as it is, whichever subclass it belongs to.
    if (!_bomb->ObjStateIs<DeactivatedState>()) OnHolderDestroyed(static_cast<BattleMapView&>(*_mapView), *_bomb, time);
}

void BombModuleBehavior::Clear() {
    if (_holder) _holder->Destroyed.Remove(this, &BombModuleBehavior::HolderFell);
    // Emptying `_mapView` first tells a waiting Setup to give up, and makes a second Clear leave
    // the bomb alone.
    if (MapView* view = std::exchange(_mapView, nullptr); view && _bomb) view->ProcessDestroyObject(_bomb.get());
}

class AirTrapModuleBehavior : public BombModuleBehavior { // Its trap ends with the building.
public:
    static constexpr std::string_view CONFIG_NAME = "AttachBombToBuilding";
    using BombModuleBehavior::BombModuleBehavior;

private:
    bool IsArmedOnStart() const override { return true; }
    void OnHolderDestroyed(BattleMapView&, BombBattleMapObject& bomb, int64_t time) override {
        bomb.LastActionAt = time;
        bomb.Reveal();
        bomb.SetState(
            New<DeactivatedState>(bomb, DeactivatedState::FREEZED_FOREVER, DeactivatedState::FREEZED_FOREVER));
    }
};

class DeathBombModuleBehavior : public BombModuleBehavior { // Its bomb is armed by the building's fall.
public:
    static constexpr std::string_view CONFIG_NAME = "DeployBombAfterBuildingDeath";
    using BombModuleBehavior::BombModuleBehavior;

private:
    bool IsArmedOnStart() const override { return false; }
    void OnHolderDestroyed(BattleMapView& battle, BombBattleMapObject& bomb, int64_t time) override {
        bomb.SetState(New<SearchingForTargetState>(bomb));
        bomb.ResetActionAndLastTime();
        // The bomb is checked with the time of the fall itself, after its state and timers have
        // been set for searching.
        battle.CheckBombForTarget(bomb, time);
    }
};

} // namespace

std::optional<ModuleConfig> ModuleConfig::Create(const Dictionary* card) {
    ModuleConfig config;
    // A missing code or behaviour list means no module; a missing `bomb_code` does not, it leaves
    // BombCode empty.
    if (!DictionaryUtils::TryGetIntValue(card, "code", config.Code)) return std::nullopt;
    if (!DictionaryUtils::GetValueOrDefault(card, "module_behavior").AsList()) return std::nullopt;
    config.Behaviors = DictionaryUtils::GetListOrEmpty(card, "module_behavior");
    config.BombCode = Strings::ParseInt(DictionaryUtils::GetValueOrDefault(card, "bomb_code").ToText());
    return config;
}

Module::Module(const ModuleData& data) : Code(data.Config.Code) {
    if (!data.Config.BombCode) return;
    // Names that match neither class are passed over, and a name listed twice makes two
    // behaviours.
    for (const std::string& name : data.Config.Behaviors) {
        if (name == DeathBombModuleBehavior::CONFIG_NAME) _behaviors.push_back(New<DeathBombModuleBehavior>(data));
        if (name == AirTrapModuleBehavior::CONFIG_NAME) _behaviors.push_back(New<AirTrapModuleBehavior>(data));
    }
}

Task<> Module::Setup(Ref<MapView> mapView, Ref<MapObject> mapObject, CancellationToken token) {
    // Counts by index because Clear can empty the list during a wait: the size is read again and
    // the loop ends, where an iterator would be invalid.
    for (size_t i = 0; i < _behaviors.size(); ++i) co_await _behaviors[i]->Setup(mapView, mapObject, token);
}

void Module::Clear() {
    for (const auto& behavior : std::exchange(_behaviors, {})) behavior->Clear();
}

void Module::AddActionsForSelectedObjectPanel(std::vector<std::string>& actions) const {
    for (const auto& behavior : _behaviors)
        std::ranges::move(behavior->GetActionsForSelectedObjectPanel(), std::back_inserter(actions));
}

void Module::AddPrewarmLabels(std::vector<std::string>& labels) const {
    for (const auto& behavior : _behaviors) std::ranges::move(behavior->GetPrewarmLabels(), std::back_inserter(labels));
}

} // namespace orvanta
