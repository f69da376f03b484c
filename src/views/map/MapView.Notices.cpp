// What the base shows of the world's state beside its objects: news, bubbles, counters, and how full its stores are.
#include "views/map/MapView.h"

#include "app/managers/AskForReviewSupport.h"
#include "app/root/AppGlobalState.h"
#include "battle/ai/BuildingStates.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/army/StatueItemData.h"
#include "localisation/L10N.h"
#include "model/world/CrystalCost.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/notifications/FormNotifications.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/story/DialogsTool.h"
#include "tools/story/EngineerTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/forms/UIFormManager.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapLists.h"
#include "visuals/effects/CrystalDropReclaimEffectViewController.h"

namespace orvanta {
namespace {

using GlobalConstants::DialogStrings;

// Turns changes in the player's world into what the base shows: announcements, bubbles, button
// counters and the fill of the storage models. News collects in newObjects until CheckNewObjects
// finds nothing in its way; it then merges the levels and passes the items to an effect already on
// screen or to the tool's notifications. UpdateStoragesPrefabs works out amounts and limits for
// the base or the battle, and ShowFill touches only the models that need it.
Ref<RefCounted> GetParametersNewLevel(const OpenObjectSetupData& item) {
    auto parameters = New<GuiVfxEffectController::ParametersNewLevel>();
    parameters->NewLevel = StaticDependenciesHolder::UserInfo->level;
    // The user's level already includes the gain, so the old one is counted back from it: level 12
    // after an item of 3 levels gives 9 as the previous level.
    parameters->PreviousLevel = parameters->NewLevel - item.Levels;
    parameters->TopLabelText = DialogStrings::NewLevelCapital;
    parameters->BottomLabelText = item.DescriptionText;
    return parameters;
}

// Rest points are counted for all the levels given, while the level named is the one the user has
// now. The sentence about deduvas is added only for an amount above zero.
std::string DescribeLevels(int32_t levels, int32_t deduvas) {
    const int32_t level = StaticDependenciesHolder::UserInfo->level;
    std::string text =
        L10N::Format(DialogStrings::NewLevelRestPointsDescription,
                     {std::to_string(levels * ConfigConstants::lvlup_rest_points), std::to_string(level)});
    if (deduvas > 0) text += " " + L10N::Format(DialogStrings::YouGotDeduvasMessage, {std::to_string(deduvas)});
    return text;
}

// Each level comes alone, however many a battle has brought. One announcement tells the sum.
void AnnounceLevelsTogether(std::vector<OpenObjectSetupData>& news) {
    const auto first = std::ranges::find_if(news, &OpenObjectSetupData::NewLevelData);
    if (first == news.end()) return;
    for (auto more = first + 1; more != news.end(); ++more) {
        if (!more->NewLevelData) continue;
        // The sums gather in the first announcement, which keeps its place in the list. Three
        // entries of one level and 2 deduvas each end as one with 3 levels and 6 deduvas.
        first->Levels += more->Levels;
        first->Deduvas += more->Deduvas;
    }
    first->DescriptionText = DescribeLevels(first->Levels, first->Deduvas);
    news.erase(std::remove_if(first + 1, news.end(), std::mem_fn(&OpenObjectSetupData::NewLevelData)), news.end());
}

void SetupReclaimEffect(const Handle<SceneObject>& effect, CrystalType statueReclaimCrystalType) {
    auto* view = effect ? effect->GetComponent<CrystalDropReclaimEffectViewController>() : nullptr;
    if (view) view->SetupAnimationByCrystalType(statueReclaimCrystalType, /*in_isForReclaim=*/true).Forget();
}

struct Stock {
    int32_t amount = 0, limit = 0;
};

// A model changes only when its fill has reached another stage of `step` percent.
void ShowFill(const MapObjectList& storages, const Stock& stock, int32_t step, int32_t& last) {
    if (stock.limit <= 0) return;
    // The product needs 64 bits: times 100, an amount above 21,474,836 no longer fits into 32. The
    // division cuts off, so 2999 of 4000 is 74 percent.
    const auto percent = static_cast<int32_t>(int64_t{stock.amount} * 100 / stock.limit);
    // Only the sign of the old value counts. While it is negative no fill has been shown, and each
    // storage is set whatever its stage.
    const bool isFirst = std::exchange(last, percent) < 0;
    if (stock.amount < 0) return;
    // Each storage is compared by its own fill, so one that lags behind catches up. With a step of
    // 25, going from 26 to 49 stays in stage 1 and changes nothing; 50 is stage 2.
    for (const Ref<MapObject>& storage : storages)
        if (isFirst || storage->Fill() / step != percent / step) storage->SetFill(percent);
}

class NewLevelNotification : public INotification { // Unlike other effects it waits until no window is open.
public:
    NewLevelNotification(GuiVfxEffectController& effects, GuiVfxEffectController::Setup setup)
        : _effects(&effects)
        , _setup(std::move(setup)) {}
    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase>, CancellationToken token) override {
        return _effects->Play(GuiVfxEffectTypes::NewLevel, _setup, token, /*completed=*/nullptr);
    }

private:
    Ref<GuiVfxEffectController> _effects;
    GuiVfxEffectController::Setup _setup;
};

} // namespace

// A new level has an effect of its own where there is one; it then leaves the list.
Ref<INotification> MapView::GetNewLevelNotification(std::vector<OpenObjectSetupData>& newItems) {
    const auto found = std::ranges::find_if(newItems, &OpenObjectSetupData::NewLevelData);
    if (found == newItems.end()) return nullptr;
    GuiVfxEffectController& effects = *StaticDependenciesHolder::GUIVfxEffectController;
    // The check comes before the erase: where the effect is not supported, the level stays in the
    // list and is shown like the other news.
    if (!effects.SupportsEffect(GuiVfxEffectTypes::NewLevel)) return nullptr;
    // The item is copied into the lambda, since the erase below makes `found` invalid. The user's
    // level is read only when the lambda runs.
    const auto setup = [item = *found](IGuiVfxEffect&) { return GetParametersNewLevel(item); };
    newItems.erase(found);
    return New<NewLevelNotification>(effects, setup);
}

// ---- News

// They would stand in a window that the player reads, in what somebody tells him, or over the poster of a new level. A
// selected building has no window.
static bool HaveNewsToWait(ToolBase& root) {
    const Ref<ToolBase> last = root.GetLatestChildOrOurself();
    // Three cases of the latest tool leave the way free: the root itself, a selection, and an
    // effect that is already opening objects, because CheckNewObjects can add to that one.
    return (last != &root && !As<SelectObjectTool>(last) && !As<OpenObjectEffectTool>(last)) ||
           Holder::UIFormManager->ModalFormIsOpened() || DialogsTool::AnybodySpeaks() ||
           EngineerTool::AnyDialogIsActive() || StaticDependenciesHolder::GUIVfxEffectController->IsPlaying();
}

void MapView::CheckNewObjects() {
    if (newObjects.empty() || !ActiveTool() || HaveNewsToWait(*ActiveTool())) return;
    // The member is emptied before anything is shown; what arrives from here on belongs to the
    // next call. With the feature off the entries are dropped, not kept.
    std::vector<OpenObjectSetupData> items = std::exchange(newObjects, {});
    if (!Feature::OpenObjectsEffect()) return;
    // Merging must precede GetNewLevelNotification, which takes out just the first level it finds.
    AnnounceLevelsTogether(items);
    CheckShipUnlocked(items);
    const Ref<ToolBase> tool = ActiveTool()->GetLatestChildOrOurself();
    if (const auto showing = As<OpenObjectEffectTool>(tool)) return showing->AddItems(std::move(items));
    if (Ref<INotification> newLevel = GetNewLevelNotification(items)) tool->SetNextNotification(std::move(newLevel));
    tool->SetNextNotification(New<NewObjectsNotification>(std::move(items)));
}

// Describes a single level, the one the user has now. Start and end of the fade share position and
// scale, so the entry appears without moving or growing. Without a Ship the model is 90101.
OpenObjectSetupData MapView::GetLevelFormOpenObjectEffectUpData() const {
    const std::string level = std::to_string(_userInfo->level);
    return {.FadeInStartAnchoredPosition = Vector2{0, -70},
            .FadeInCompletedAnchoredPosition = {0, -70},
            .FadeInStartScale = 1.5f,
            .FadeInCompletedScale = 1.5f,
            .UpLabelText = DialogStrings::NewLevelTitle,
            .BottomLabelText = L10N::Format(DialogStrings::LevelFormatCapital, {level}),
            .DescriptionText = DescribeLevels(/*levels=*/1, /*deduvas=*/0),
            .FallbackTTSCode = "ds_new_level_capital",
            .NewLevelData = true,
            .Renderer3DPathForModel = Format("MapObjects/{0}.1", Ship ? Ship->Code() : 90101)};
}

// A unit becomes new in one of two ways: its lab has just reached the level it asks for, or the
// experience has just reached the amount it needs. Found units join newObjects and wait for
// CheckNewObjects.
void MapView::TryShowNewZergUnit(bool zergUnitExpChanged, bool upgradesChanged, int32_t objId,
                                 int32_t zergUnitExpChange) {
    const MapObject* lab = GeneticLabZergBuilding.get();
    if (!lab || (!zergUnitExpChanged && !(upgradesChanged && objId == lab->ObjectId()))) return;
    const int32_t exp = _libModel->Get(WorldSections::User, "resources", "zerg_unit_exp");
    for (const int32_t classId : GlobalConstants::ZergUnitsClassIds::IdsList) {
        const int32_t code = _libModel->GetUnitCodeByClassFromWorld(classId, /*opponentWorld=*/false);
        const Dictionary* item = _configQueryHelpers->GetConfigAllUnitsByCode(code);
        const int32_t labLevel = DictionaryUtils::GetIntOrDefault(item, "GeneticLabLevelRequired", 0);
        const int32_t needed = DictionaryUtils::GetIntOrDefault(item, "UnitExpRequired", 0);
        if (!item || DictionaryUtils::GetIntOrDefault(item, "level", 0) > 1 || exp < needed) continue;
        // After an upgrade the levels must be equal, so a lab at level 3 announces units that ask
        // for 3 and not again those that ask for 2. After a gain the old total must lie below the
        // need: from 90 to 120 with 100 needed, 120 - 30 = 90 passes; a further gain of 10 gives
        // 130 - 10 = 120 and does not.
        const bool isNew = upgradesChanged ? lab->GetLevel() == labLevel
                                           : exp - zergUnitExpChange < needed && lab->GetLevel() >= labLevel;
        if (isNew) AddZergUnitToNewObjectsList(classId, code);
    }
}

void MapView::AddZergUnitToNewObjectsList(int32_t classId, int32_t code) {
    newObjects.push_back({.FadeInStartScale = 0.f,
                          .FadeInCompletedScale = 1.f,
                          .UpLabelText = DialogStrings::ReceivedNewUnitCapital,
                          .FallbackTTSCode = std::to_string(classId),
                          .Renderer3DItemCode = std::to_string(code),
                          .SetBottomTextAndDescriptionByItemCode = true,
                          .ClassOrCode = classId});
}

// ---- Bubbles

void MapView::UpdateMilitaryBasesBubbles() {
    MapObjectList yards = MilitaryBases;
    yards.insert(yards.end(), ZergMilitaryBases.begin(), ZergMilitaryBases.end());
    for (const Ref<MapObject>& obj : yards) {
        // The flag goes down before the update, which would otherwise meet a repair check marked
        // as done.
        if (auto* yard = As<MilitaryBaseBuilderMapObject>(obj.get())) yard->RepairActionChecked = false;
        obj->UpdateBubbles();
    }
}

void MapView::UpdateBrokenMilitaryBasesBubbles() {
    for (const Ref<MapObject>& obj : MilitaryBases) {
        auto* yard = As<MilitaryBaseBuilderMapObject>(obj.get());
        if (!yard || yard->ClassId() != GlobalConstants::ObjectsClassIds::BrokenMilitaryBase) continue;
        yard->RepairActionChecked = false;
        yard->UpdateHintBubble();
    }
}

void MapView::UpdateTechLabBubbles() {
    auto* lab = As<TechLabBuilderMapObject>(TechLab.get());
    if (!lab) return;
    lab->ResetCanBuildValue();
    lab->UpdateBubbles();
}

void MapView::UpdateUnitsLabAndAurora() {
    for (const Ref<MapObject>& obj : UnitsLabs) {
        if (auto* lab = As<UnitsLabBuilderMapObject>(obj.get())) lab->ResetCanBeUpgraded();
    }
    for (const auto& lab : ZergUnitsLabs) lab->ResetCanBeUpgraded();
    if (Aurora) Aurora->ResetCanBeUpgraded();
}

void MapView::SetCrystalBubble(MapObject& removingObj, const StatueItemData* statue) {
    if (removingObj.GetObjectType() != MapObjectType::Statue || !statue || !statue->ReclaimCrystal) return;
    const CrystalType type = statue->ReclaimCrystal->Type;
    removingObj.ResourceCollected = Format("+{0}", statue->ReclaimCrystal->Value);
    removingObj.Crystal = type;
    removingObj.ResourceBubbleCode = GlobalConstants::ResourceCounterBubbleCode;
    // The callback keeps the type by value, because the effect may be delivered after this method
    // has returned and its local variables are gone.
    ObjectsPool::instance().request_effect_instantiation(
        {.code = std::string(GlobalConstants::CrystalDropReclaimEffectPrefabCode),
         .asset_version = "1",
         .position = removingObj.GetFixedPosition(),
         .target_id = removingObj.ObjectId(),
         .time_to_live_external = 5,
         .cb = [type](Handle<SceneObject> effect) { SetupReclaimEffect(effect, type); }});
}

// ---- Buttons and counters

void MapView::UpdateMainGUIButtons() {
    if (auto* home = RootToolAs<MainBuilderTool>()) {
        home->UpdateBattleButton();
        home->UpdateSquadButton();
        home->UpdateFormResources();
        home->UpdateNewEventsOnGlobalMapCounter();
    } else if (auto* zergBase = RootToolAs<RuzozBaseTool>()) {
        zergBase->UpdateFormResources();
    } else if (auto* campaign = RootToolAs<AsteroidsCampaignTool>()) {
        campaign->UpdateBattleLogAndScanButton();
        campaign->SaveAsteroidDataAndShowEffects();
    }
}

void MapView::RefreshSocialAchievements() {
    if (auto* home = RootToolAs<MainBuilderTool>()) home->RefreshSocialAchievements();
}

void MapView::TryToCallZav() {
    if (auto* home = RootToolAs<MainBuilderTool>()) home->UpdateInboxTutorialsNotification();
}

// The routine leaves early by returning, so ShopUpdatingCompleted is also called after a
// cancellation or when the tool has gone.
Task<> MapView::UpdateShopCounters(Token cancellationToken) {
    co_await UpdateShopRoutine(cancellationToken);
    ShopUpdatingCompleted();
}

// The work is spread over three frames: clear, build the form, count. The tool may go away during
// each wait, so it is looked up again every time.
Task<> MapView::UpdateShopRoutine(Token cancellationToken) {
    if (!ActiveTool()) co_return;
    ActiveTool()->ClearShopItems();
    if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    if (!ActiveTool()) co_return;
    ActiveTool()->InitShopForm();
    if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    if (!ActiveTool()) co_return;
    ActiveTool()->CheckNewShopBuildingsCount();
    ActiveTool()->CheckUnlockerCounters();
}

Task<> MapView::CheckCanShowRateMe() {
    bool mayAsk = _libModel->TutorialCompleted() && Feature::RateMe();
    // The helper is asked only when the tutorial is done and the feature is on. The result is
    // stored in each case, so an earlier permission is taken back.
    if (mayAsk) mayAsk = co_await _analyticsHelpers->ZoIdRateMeSupported();
    _askForReviewSupport->ShowRateMeThisSession = mayAsk;
}

// ---- Stores

void MapView::UpdateStoragesPrefabs() {
    const bool onBase = _appGlobalState->BuilderOrVisit();
    if (!onBase && !_appGlobalState->BattleOrReplay()) return;
    const auto read = [&](std::string_view object, std::string_view resource) {
        return onBase ? _libModel->Get(WorldSections::User, object, resource)
                      : _libModel->GetFromOpponentWorldNoDry(WorldSections::User, object, resource);
    };
    const auto stockOf = [&](std::string_view resource, int32_t own) {
        return Stock{onBase ? own : read("resources", resource), read("limits", resource)};
    };
    Stock minerals = stockOf("minerals", _userInfo->minerals), uranium = stockOf("uranium", _userInfo->uranium);
    Stock goldOre = stockOf("gold_ore", _userInfo->gold_ore);
    if (const auto* battle = As<BattleMapView>(this); battle && !battle->PVP) {
        minerals.amount = battle->MineralsAvailable;
        uranium.amount = battle->UraniumAvailable;
        goldOre.amount = battle->GoldOreAvailable;
    }
    // The command center fills up first.
    if (CommandCenter) {
        // With 5000 minerals, a limit of 12000 and a capacity of 2000, the storages show 3000 of
        // 10000, which is 30 percent; 1500 minerals leave them empty. Gold ore is not shared with
        // the command center and keeps its full figures.
        const int32_t capacity = GetCapacity(*CommandCenter);
        for (Stock* stock : {&minerals, &uranium})
            *stock = {std::max(stock->amount - capacity, 0), stock->limit - capacity};
    }
    // Uranium models follow each percent, the others change by stages. MAX_STAGES must not exceed
    // 100: the step would become 0, and ShowFill divides by it.
    ShowFill(MineralStorages, minerals, 100 / MAX_STAGES, _lastStageMinerals);
    ShowFill(UraniumStorages, uranium, 1, _lastStageUranium);
    ShowFill(GoldOreStorages, goldOre, 100 / MAX_STAGES, _lastStageGoldOre);
}

// A building under construction stores nothing yet. During an upgrade it keeps the capacity of the
// item it is upgraded from, or 0 if that item has no config or no MaxStored.
int32_t MapView::GetCapacity(MapObject& obj) const {
    if (!obj.ObjStateIs<BuildingProcessState>()) return obj.ItemInt("MaxStored");
    if (!obj.HasClass(ObjectClasses::Upgrade)) return 0;
    const Dictionary* previous = _configQueryHelpers->GetConfigItemByCode(obj.ItemInt("UpgradeFrom"));
    return DictionaryUtils::GetIntOrDefault(previous, "MaxStored", 0);
}

Task<> MapView::UpdateCollectorsPrefabs(Token cancellationToken) {
    const World world = _appGlobalState->BattleOrReplay() ? _libModel->opponent : _libModel->world;
    // The copy holds the collectors across the frames, whatever happens to the member list
    // meanwhile. The world is likewise chosen once, before the first wait.
    const MapObjectList collectors = Collectors;
    // Each collector runs a command dry, so one a frame is enough.
    for (const Ref<MapObject>& collector : collectors) {
        _libModel->ExecuteOnWorld(world, [&] { collector->UpdateCollectorPrefab(); });
        if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    }
}

void MapView::CheckHarvesters() {
    // A copy is walked here and in CheckHarvestersFlight, so that a call which changes Collectors
    // cannot upset the loop.
    for (const Ref<MapObject>& obj : MapObjectList(Collectors)) {
        if (auto* port = As<SpaceportStorageBuilderMapObject>(obj.get())) port->CheckHarvest(/*forceHarvest=*/false);
    }
}

void MapView::CheckHarvestersFlight(Asteroid& asteroid) {
    for (const Ref<MapObject>& obj : MapObjectList(Collectors)) {
        if (auto* port = As<SpaceportStorageBuilderMapObject>(obj.get()))
            port->RestartFlightIfPiratesCaptured(asteroid);
    }
}

bool MapView::ResourceChanged(const ChangeValue& change) {
    return IsOneOf<std::string_view>(change.Name, "minerals", "uranium", "gold_ore");
}

} // namespace orvanta
