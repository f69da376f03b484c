/*
 * Builds a map object, ties its asynchronous work to four cancellation sources and takes it apart
 * again. The view's source is linked to the object's, so cancelling the object also stops the work
 * for its present view, while a view can be replaced without ending the object. OnDestroyed ends
 * the life in battle and tells the listeners, Clear takes the object off the map, and ClearDestroy
 * cancels all four sources. Construct hands in the services after creation.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "battle/objects/BackPlateBuffRenderHelper.h"
#include "battle/objects/LinkTransformHelper.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/units/Unit.h"
#include "core/tasks/Job.h"
#include "engine/base/ClassInfo.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "views/drones/LocalBuffs.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

using namespace objects;

static const Registered<MapObject> registered;

MapObject::MapObject()
    : _properties(New<Dictionary>())
    , _cancellationTokenSource(CancellationSource::Create())
    , _ctsMapObjectDestroy(CancellationSource::Create())
    , _ctsMapObjectLifeTime(CancellationSource::Create())
    , _localBuffs(std::make_unique<LocalBuffs>()) {
    MapObjectToken = _cancellationTokenSource.Token();
    MapObjectDestroyToken = _ctsMapObjectDestroy.Token();
    MapObjectLifeTimeToken = _ctsMapObjectLifeTime.Token();
    ObjTimePair.Obj = this;
    // Needs MapObjectToken from above: the call gives up when that token is cancelled, and links
    // the view's source to it.
    CreateGameObjectCts();
}

MapObject::~MapObject() {
    // The routines point at this object without keeping it.
    for (const Ref<Job>* job :
         {&_timerJob, &_higlightJob, &_disableTargetBubbleJob, &_bubblesDisapperanceJob, &_bubbleCountDisappearJob,
          &_resLostCountJob, &m_buildSiteDeployingJob, &m_buildSiteWorkingJob})
        JobHelper::kill_job(*job);
    ClearLinkTransformHelper();
}

void MapObject::Construct(MapObjectFactory& mapObjectFactory, MapObjectCachedValueSource& valueSource,
                          BackPlateRenderMgr& backplateRender, BackPlateBuffRenderMgr& backplateBuffRender,
                          GraphicSettingsMgr& graphicSettingsMgr, orvanta::AppGlobalState& appGlobalState,
                          orvanta::UpgradeBubbles& upgradeBubbles, orvanta::LandSkinsHelper& landSkinsHelper,
                          ConfigQueryHelpers& configQueryHelper, orvanta::LibModel& libModel) {
    _mapObjectFactory = &mapObjectFactory;
    _valueSource = &valueSource;
    _backplateRenderMgr = &backplateRender;
    _backplateBuffRenderMgr = &backplateBuffRender;
    _graphicSettingsMgr = &graphicSettingsMgr;
    AppGlobalState = &appGlobalState;
    UpgradeBubbles = &upgradeBubbles;
    LandSkinsHelper = &landSkinsHelper;
    ConfigQueryHelper = &configQueryHelper;
    LibModel = &libModel;
}

std::string MapObject::GetCodeForRendererInfo() const {
    return std::to_string(_code);
}

void MapObject::SetModules(std::vector<int32_t> modules) {
    _modules = std::move(modules);
    // Sticks once set: modules {5} followed by {} leave it true.
    _hadModules |= !_modules.empty();
    ModulesChanged(*this);
}

void MapObject::SetDeleted(bool value) {
    _deleted = value;
    if (value) {
        // The buff goes before the object is lifted; the other branch does not give it back.
        SetUnderDroneBayBuff(false);
        LiftUpHigh();
    } else {
        LiftDown();
    }
    UpdateSelectedTransforms();
}

int32_t MapObject::CompareUnitsByDeployTime(const MapObject& first, const MapObject& second) {
    const auto deployTime = [](const MapObject& object) {
        const auto* unit = dynamic_cast<const Unit*>(&object);
        // What is not a unit counts as 0, so a building compared with a unit deployed at 1500
        // gives -1.
        return unit ? unit->DeployTime() : 0;
    };
    const int64_t a = deployTime(first), b = deployTime(second);
    return a == b ? 0 : a > b ? 1 : -1;
}

void MapObject::OnUnitDeployedNotIgnore() {
    UnitDeployedNotIgnore(*this);
}

void MapObject::OnAttacked(int32_t dmg, int64_t time) {
    ApplyDamageEffects();
    Attacked(*this, dmg, time);
}

void MapObject::OnDestroyed(int64_t time) {
    // A Destroyed handler may drop the last reference while the steps below still use this object.
    const Ref self(this);
    ReleaseMapObjectLifeTimeCts();
    EffectsControllerBaseHelper::OnDestroy(EffectsController.Get(), this);
    CleanOnDestroyed();
    Destroyed(*this, time);
}

void MapObject::Clear() {
    // The object's token goes first, so CheckGameObjectCtsExists refuses new work for a view
    // during the steps that follow. The destroy token is left alone.
    ReleaseMapObjectCts();
    ReleaseGameObjectCts();
    ReleaseMapObjectLifeTimeCts();
    KillTimer();
    ClearWithoutReleasingMapObject();
}

void MapObject::ClearWithoutReleasingMapObject() {
    HighlightOnSelectMgr::instance().StopHiglightSelectForObject(GameObject());
    RemoveBuffsDivenToOtherObjects(0);
    _previousState = nullptr;
    ResetViewController();
    SetFill(0);
    ResetHighlight();
    ResetResourceCollectedData();
    ClearSpecialSelectedEffect();
    EnableSelectedTranforms();
    ReturnAllBubbles();
    RemoveBuildsite();
    HideBacklayer();
    UnsubscribeFromBeforeMaterialTextureChanged();
    UnsubscribeFromGameCameraModeChanged();
    TryClearFlyingPlatform();
    ClearBackPlateBuffRenderHelper();
}

void MapObject::ClearDestroy() {
    ReleaseMapObjectCts();
    ReleaseGameObjectCts();
    ReleaseMapObjectDestroyCts();
    ReleaseMapObjectLifeTimeCts();
}

bool MapObject::CreateGameObjectCts() {
    ReleaseGameObjectCts();
    if (MapObjectToken.IsCancelled()) return false;
    _ctsGameObject = CancellationSource::Create({MapObjectToken});
    GameObjectToken = _ctsGameObject.Token();
    return true;
}

bool MapObject::CheckGameObjectCtsExists(CancellationToken& token) {
    // Makes the source on demand. After ReleaseGameObjectCts the field is empty but
    // GameObjectToken is still the cancelled one, so new work has to get its token here.
    const bool exists = !MapObjectToken.IsCancelled() && (_ctsGameObject || CreateGameObjectCts());
    token = exists ? GameObjectToken : CancellationToken();
    return exists;
}

bool MapObject::CreateLinkedCtsToGameObjectCts(const CancellationToken& token, CancellationSource& cts) {
    CancellationToken view;
    // The new source is cancelled by the end of the view or by the given token, whichever comes
    // first. Once the object is cancelled the source is empty and the result false.
    cts = CheckGameObjectCtsExists(view) ? CancellationSource::Create({view, token}) : CancellationSource();
    return static_cast<bool>(cts);
}

void MapObject::ReleaseCts(CancellationSource& cts) {
    // The field is emptied before Cancel, so a callback that comes back to it finds it released
    // already. Empty sources arrive here too, as in the first CreateGameObjectCts.
    CancellationSource released = std::exchange(cts, {});
    released.Cancel();
    released.Dispose();
}

int32_t MapObjectsAtComparer::Compare(const MapObject& x, const MapObject& y) {
    // An object without a time counts as 0, and so stands before one that ends at 30.
    return x.At() == y.At() ? 0 : x.At() > y.At() ? 1 : -1;
}

int32_t MapObjectProps::HeroPerkCode() const {
    // Class 4100 with level 3 gives 4103.
    return IntIn(_config.get(), "BaseAbilityPerkClass") + IntIn(_config.get(), "BaseAbilityPerkLevel");
}

} // namespace orvanta
