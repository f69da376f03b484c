/*
 * Brings the view of the home base in line with changes of the model: it runs the queued lists of
 * changes, and does the follow-up work when an object joins or leaves the map. ApplyChanges takes
 * the lists and gives each to a WorldChangesApplier of its own. UpdateAfterNewBuilding refreshes
 * what a new object touches, from unavailable cells to buffs, and UpdatesForRemovingObject does
 * the like for a removed one, with sound, effect and a bubble of what it brought. Both also tell
 * the MainBuilderTool, if that is the root tool, for its hit subscriptions and counters.
 */
#include "views/base/HomeMapView.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/DronBayBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "engine/scene/Transform.h"
#include "features/army/AllStatues.h"
#include "features/army/StatueItemData.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/quests/UnlockersHelper.h"
#include "model/world/LibModel.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "tools/hud/MainBuilderTool.h"
#include "views/base/WorldChangesApplier.h"

namespace orvanta {

namespace {

constexpr float HeightOfNewBuilding = 4, SecondsOfGiftExplosion = 5;

bool IsGiftObstacle(int32_t code) {
    return code >= 91115 && code <= 91117;
}

std::string_view ColorTagOf(ResourceType type) { // empty for what the bubble does not name
    switch (type) {
    case ResourceType::uranium:
        return "#G";
    case ResourceType::minerals:
    case ResourceType::dark_matter:
    case ResourceType::ornament:
        return "#W";
    case ResourceType::spice:
        return "#R";
    case ResourceType::gold_ore:
        return "#Y";
    default:
        return {};
    }
}

// What the bubble over a removed object tells: one line for each resource that it brought.
std::string CollectedText(const std::vector<CostValueType>& resources, int32_t specialResourceAdded) {
    std::string text;
    const auto addLine = [&](std::string_view color, const CostValueType& gain) {
        // A resource with no gain, or one without a tag, gives no line. Uranium 50 and spice 0
        // therefore make a single line: #G, the amount, ##.
        if (gain.Value <= 0 || color.empty()) return;
        const std::string amount =
            gain.GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/false, /*showPlus=*/true);
        text += Format("{0}{1}{2}##", text.empty() ? "" : "\n", color, amount);
    };
    for (const CostValueType& gain : resources) addLine(ColorTagOf(gain.Type), gain);
    const ResourceType special =
        SpecialEventsHelper::GetSpecialEventResourceType(SpecialEventsHelper::GetCurrentSpecialEventCode());
    // The event's resource comes as a count of its own beside the list; addLine drops it too when
    // the count is zero.
    if (special != ResourceType::none) addLine("#G", {specialResourceAdded, special});
    return text;
}

} // namespace

// Those who hear of a change may give commands. The changes of these wait until the present list is done.
void HomeMapView::ApplyChanges(const Changes& changes) {
    // Keeps the view alive to the end of the loop, even if a listener lets go of it meanwhile.
    // Once Disposed is set, the loop ends before the next list.
    const Ref self(this);
    _changesToApply.push_back(changes);
    // A call from within Apply finds the flag set, so it only queues its list and returns. If list
    // A makes a listener send B, the outer loop applies B after A is finished.
    if (std::exchange(_isApplyingChanges, true)) return;
    try {
        while (!_changesToApply.empty() && !Disposed) {
            const auto applier = New<WorldChangesApplier>(*this, std::move(_changesToApply.front()));
            _changesToApply.pop_front();
            applier->Apply();
        }
    } catch (...) {
        // Without this an exception would leave the flag set, and later calls would only queue.
        // The failed list was popped before Apply and is not tried again; lists still queued wait
        // for the next call.
        _isApplyingChanges = false;
        throw;
    }
    _isApplyingChanges = false;
}

void HomeMapView::UpdateAfterNewBuilding(MapObject& newMapObj) {
    const MapObjectType type = newMapObj.GetObjectType();
    IntroduceToBaseTool(newMapObj);
    RebuildMapObjectAdded(newMapObj);
    UpdateUnavalableCells(newMapObj, newMapObj.ObjectId(), newMapObj.Width(), newMapObj.Height(), newMapObj.Position(),
                          /*previousPosition=*/{}, /*remove=*/false, /*resetMeshTimer=*/!InReplayTutorial(), type);
    if (Transform* model = newMapObj.ObjectTransform(); model && newMapObj.PositionCanBeEdited())
        model->Translate({0, HeightOfNewBuilding, 0}, Space::World);
    newMapObj.SyncModelPositionWithPosition();
    SetPathMapsDirty();
    if (type == MapObjectType::Wall) AdjustWall(As<WallMapObject>(&newMapObj), /*in_wallPrefubIsChange=*/false);
    UpdateUpgradeBubbles();
    if (As<MilitaryBaseBuilderMapObject>(&newMapObj)) AssignToUnitsWithNoBase(newMapObj);
    if (As<SpaceportStorageBuilderMapObject>(&newMapObj)) TryToCallZav();
    // Cleared before the refresh; the other way round it would wipe out what the refresh set for
    // this object.
    newMapObj.SetUnderDroneBayBuff(false);
    RefreshDroneBaysBuffs();
    RefreshVodedAura(&newMapObj);
}

void HomeMapView::IntroduceToBaseTool(MapObject& newMapObj) {
    auto* tool = RootToolAs<MainBuilderTool>();
    if (!tool) return;
    tool->SubscribeToBubbleHitRaycast(newMapObj);
    tool->SubscribeToHitEvent(newMapObj);
    if (newMapObj.UnlockerCode() > 0) tool->DecrementUnlockerCounter();
    if (!CommandCenter) return;

    const MapObjectType type = newMapObj.GetObjectType();
    const IntKey classId(newMapObj.ClassId());
    // Walls move the shop counter only once their limit is reached: with 99 of 100 in the model it
    // stays, at 100 it goes down by one.
    const bool hasMoreToBuild =
        _libModel->Get(WorldSections::User, "buildings", classId) < CommandCenter->ItemInt(classId);
    if (type == MapObjectType::Statue) return UpdateTechLabBubbles();
    if (type == MapObjectType::Decor || (type == MapObjectType::Wall && hasMoreToBuild)) return;
    if (!As<DronBayBuilderMapObject>(&newMapObj)) tool->DecrementShopCounter();
}

void HomeMapView::UpdatesForRemovingObject(const std::vector<CostValueType>& resourcesChanged, int32_t objKey,
                                           int32_t oldCode, int32_t specialResourceAdded) {
    const Ref<MapObject> obj = GetObjOrAsteroidById(objKey);
    // An asteroid only leaves the list of asteroids here; the sound, bubble and counters below are
    // for other objects.
    if (!obj || std::erase(Asteroids, obj) > 0) return;
    const MapObjectType type = obj->GetObjectType();
    if (type == MapObjectType::Obstacle && obj->ObjStateIs<WorkingProcessState>())
        MasterAudioHelper::Play2DSound("obstacles", "clean_over");
    UpdateRemoveObject(*obj);
    // The text has to be in place before StartBubbleCount at the end of this method.
    obj->ResourceCollected = CollectedText(resourcesChanged, specialResourceAdded);
    RemoveObjectFromConsumingListAndFreeDrone(*obj);
    SelectRepairPlateRenderMgr::instance().UnegisterMapObject(*obj);
    IncreaseDamagePlateRenderMgr::instance().UnegisterMapObject(*obj);

    if (type == MapObjectType::Statue) {
        // The data of the old code is fetched before AllStatues is reset, and the tech lab bubbles
        // are updated after it.
        SetCrystalBubble(*obj, AllStatues::GetStatueDataByCode(oldCode, nullptr).get());
        AllStatues::Reset();
        UpdateTechLabBubbles();
        MasterAudioHelper::Play2DSound("gui", "dissection_statue");
    } else if (type == MapObjectType::Obstacle && IsGiftObstacle(oldCode)) {
        ObjectsPool::instance().request_effect_instantiation(
            {.code = std::string(GlobalConstants::GiftEffectPrefabCode),
             .asset_version = "1",
             .position = obj->GetFixedPosition(),
             .target_id = obj->ObjectId(),
             .time_to_live_external = SecondsOfGiftExplosion});
    }
    WithdrawFromBaseTool(*obj);
    obj->StartBubbleCount();
}

void HomeMapView::WithdrawFromBaseTool(MapObject& obj) {
    using enum MapObjectType;
    auto* tool = RootToolAs<MainBuilderTool>();
    if (!tool) return;
    if (obj.UnlockerCode() > 0 && _unlockersHelper->IsUnlockerActive(obj.UnlockerCode()))
        tool->IncrementUnlockerCounter();
    if (const MapObjectType type = obj.GetObjectType(); type != Obstacle && type != Decor && type != Statue)
        tool->IncrementShopCounter();
    tool->UnsubscribeToBubbleHitRaycast(obj);
    tool->UnsubscribeToHitEvent(obj);
}

void HomeMapView::UpdateRemoveObject(MapObject& removeObject) {
    const Ref tool(RootToolAs<MainBuilderTool>());
    if (tool) tool->UnsubscribeToBubbleHitRaycast(removeObject);
    if (As<SpaceportStorageBuilderMapObject>(&removeObject)) UpdateAsteroids(CancellationToken).Forget();
    MapObjectDestroyedHandler(removeObject, _syncQueue->ServerTime());
    UpdateUnavalableCells(removeObject, removeObject.ObjectId(), removeObject.Width(), removeObject.Height(),
                          removeObject.Position(), /*previousPosition=*/{}, /*remove=*/true, /*resetMeshTimer=*/false,
                          removeObject.GetObjectType());
    // A child tool open for another object stays; it is closed only when the removed object is the
    // selected one.
    if (tool && SelectedObject() == &removeObject) tool->RemoveChildTool(/*stopAllJobs=*/false);
}

} // namespace orvanta
