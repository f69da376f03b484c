/*
 * Borrows the bubbles that float over an object from a pool, keeps them up to date and gives them
 * back, and registers the object's upgrade arrows with UpgradeBubbles. The name and hint bubbles
 * take the same route: a request if the handle is empty, a canvas layer, then
 * SetBubbleRotationScript, which ties them to a transform. On the way back they are untied first.
 * Where a bubble sits comes from anchor components on the model, which are looked up once and
 * cached until ForgetAnchors.
 */
#include "battle/objects/MapObject.h"

#include "assets/prewarm/PrewarmMakeList.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/units/Unit.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/tasks/Job.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "localisation/L10N.h"
#include "sync/commands/BuildingActions.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/forms/BubbleCanvases.h"
#include "views/base/ModulesHighlight.h"
#include "views/base/ObjectCollider.h"
#include "views/base/UpgradeBubbles.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/bubbles/HintBubble.h"
#include "visuals/bubbles/NameLevelBubble.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

using namespace objects;

constexpr std::string_view NameLevelBubbleCode = GlobalConstants::NameLevelBubbleCode,
                           TargetBubbleCode = GlobalConstants::TargetPrefabCode,
                           DmgHpBubbleCode = GlobalConstants::HintBubbleCode;

// The name comes last because CanShowNameLevelBubble looks at the progress and hint bubbles, which
// must be settled by then.
void MapObject::UpdateBubbles() {
    if (PrewarmMakeList::Prewarm || SimulateBattleManager::Enabled) return;
    UpdateProgressBubble();
    UpdateHintBubble();
    UpdateNameLevelBubble();
}

void MapObject::ReturnAllBubbles() {
    ReturnProgressBubbleToPool();
    ReturnHintBubbleToPool();
    ReturnNameLevelBubbleToPool();
    ReturnCollectBubbleToPool();
    ReturnCollectBubbleCountToPool();
    ReturnUpgradeBubbleToPool();
    ReturnAsteroidBubbleToPool();
    ReturnTargetBubbleToPool();
    ReturnDmgHpBubbleToPool();
    // ReturnTargetBubbleToPool has ended its own countdown job above; this one belongs to no
    // single bubble and is killed here.
    JobHelper::kill_job(_bubblesDisapperanceJob);
    ForgetAnchors();
}

// Anchors

Vector3 MapObject::BubbleOffset() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->BubbleOffset() : Vector3();
}

// Looks on the overriding holder first, then on the object's own model and, for a research centre
// without either, on the model of its factory. A hit is cached; a miss leaves the handle empty, so
// the search is repeated on the next call.
template <class T> T* MapObject::FindAnchor(Handle<T>& cached) const {
    if (cached || !HasBubblePositionItems()) return cached.Get();
    const SceneObject* model = ObjectTransformOverridenForBubbles();
    if (!model) model = GameObject();
    const auto* center = dynamic_cast<const FactoryResearchCenter*>(this);
    if (!model && center && center->Factory) model = center->Factory->GameObject();
    cached = ComponentBelow<T>(model);
    return cached.Get();
}

// FindAnchor returns a filled handle without asking which model it belongs to, so code that
// changes the model has to call this.
void MapObject::ForgetAnchors() {
    _bubblePosition = {};
    _progressBubblePosition = {};
    _upgradeBubblePosition = {};
}

BubblePosition* MapObject::BubblePosition() const {
    return FindAnchor(_bubblePosition);
}

ProgressBubblePosition* MapObject::ProgressBubblePosition() const {
    return FindAnchor(_progressBubblePosition);
}

UpgradeBubblePosition* MapObject::UpgradeBubblePosition() const {
    return FindAnchor(_upgradeBubblePosition);
}

Transform* MapObject::GetBubblePositionTransform() const {
    return BubblePosition() ? &BubblePosition()->GetTransform() : nullptr;
}

// Falls back to the general bubble anchor if the model has none for progress. The upgrade anchor
// has no such fallback and may be null.
Transform* MapObject::GetProgressBubblePositionTransform() const {
    return ProgressBubblePosition() ? &ProgressBubblePosition()->GetTransform() : GetBubblePositionTransform();
}

Transform* MapObject::GetUpgradeBubblePositionTransform() const {
    return UpgradeBubblePosition() ? &UpgradeBubblePosition()->GetTransform() : nullptr;
}

SceneObject* MapObject::ObjectTransformOverridenForBubbles() const {
    return _objectTransformOverridenForBubbles.Get();
}

void MapObject::SetObjectTransformOverridenForBubbles(SceneObject* holder) {
    const Handle<SceneObject> former = std::exchange(_objectTransformOverridenForBubbles, holder);
    // A lost former holder counts as a change even where it compares equal to the new one. The
    // bubbles tied to it go back and the anchors are forgotten before anything is placed anew.
    if (former != holder || former.IsLost()) {
        ReturnProgressBubbleToPool();
        ReturnHintBubbleToPool();
        ReturnNameLevelBubbleToPool();
        ReturnUpgradeBubbleToPool();
        ForgetAnchors();
    }
    // With a null holder the bubbles are put away and not requested again here.
    if (!holder) return;
    UpdateProgressBubble();
    UpdateHintBubble();
    UpdateNameLevelBubble();
    SetUpgradeBubble();
}

void MapObject::SetBubbleRotationScript(SceneObject* bubble, const Vector3& bubbleOffset, bool autoScaling,
                                        Transform* objTransform) const {
    auto* rotation = ComponentOf<BubblesRotation>(bubble);
    if (!rotation) return;
    // Without a given transform, a BubbleOffsetTransform on the model decides what the bubble
    // follows; failing that component, it is the object's own transform.
    if (!objTransform) {
        const auto* marked = ComponentOf<BubbleOffsetTransform>(GameObject());
        objTransform = marked ? marked->BubbleTransform.Get() : ObjectTransform();
    }
    rotation->no_obj_transform_position = GetFixedPosition();
    rotation->bubble_offset = bubbleOffset;
    rotation->AutoScaling = autoScaling;
    // Comes last, when the offset and the scaling for the new transform are already set.
    rotation->SetObjTransform(objTransform);
}

void MapObject::ResetBubblesRotation(SceneObject* bubble) {
    if (auto* rotation = ComponentOf<BubblesRotation>(bubble)) rotation->SetObjTransform(nullptr);
}

// The bubble is untied before it goes back, so that it does not keep following this object in the
// pool or over its next owner.
static void ReturnFollowingBubble(Handle<SceneObject>& bubble, std::string_view code) {
    MapObject::ResetBubblesRotation(bubble.Get());
    ReturnBubble(bubble, code);
}

// Name and level

void MapObject::UpdateNameLevelBubble() {
    UpdateNameLevelBubbleInternal(ObjectTransform());
}

bool MapObject::CanShowNameLevelBubble(const Transform* objectTransform) const {
    return (_selected || _objectHighlightedUnderCursor) && ShowBubbleSelected && !_progressBubble && !_hintBubble &&
           objectTransform;
}

void MapObject::UpdateNameLevelBubbleInternal(Transform* objectTransform) {
    if (AppGlobalState->AppState == AppState::BaseEditor) return;
    // The hint is updated on both paths. Here the name has gone back to the pool first; on the
    // other path the hint is refreshed before a name bubble is requested.
    if (!CanShowNameLevelBubble(objectTransform)) {
        ReturnNameLevelBubbleToPool();
        return UpdateHintBubble();
    }
    UpdateHintBubble();
    if (!_nameLevelBubble)
        _nameLevelBubble = RequestBubble(NameLevelBubbleCode, objectTransform->Position() + BubbleOffset());
    if (!_nameLevelBubble) return;
    Holder::BubbleCanvases->AttachBubble(*_nameLevelBubble, NameLevelBubbleLayer());
    SetBubbleRotationScript(_nameLevelBubble.Get(), BubbleOffset(), /*autoScaling=*/true, objectTransform);
    UpdateNameLevel(_nameLevelBubble->GetComponent<NameLevelBubble>());
}

std::string MapObject::DisplayName() const {
    const std::string classId = std::to_string(ClassId()), code = std::to_string(_code);
    // The hero stands at his place.
    const bool isHero = GetObjectType() == MapObjectType::Unit;
    const std::string prefix = isHero ? "unit_" : GlobalConstants::ItemsNamesLocalizationPrefix;
    const std::string name = L10N::GetLocalizedL10NInfoClassIdOrCode(classId, code, prefix);
    // On the test server a result that is merely the key, such as unit_12 for a unit of class 12,
    // also counts as missing. The item's own Name text then takes its place.
    const bool isMissing =
        name.empty() || (Feature::TestServer() && (name == prefix + classId || name == prefix + code));
    return isMissing ? ItemText("Name") : name;
}

void MapObject::UpdateNameLevel(NameLevelBubble* nameLevelBubble) {
    if (!nameLevelBubble) return;
    // While an upgrade runs, _code is already the new item. The level shown is that of the item in
    // UpgradeFrom, so an object going from 4 to 5 still reads 4.
    const bool isUpgrading = ObjStateIs<BuildingProcessState>() && UpgradeOrUpgShipClass();
    const int32_t level = IntIn(ItemOf(isUpgrading ? ItemInt("UpgradeFrom") : _code), "level");
    using enum MapObjectType;
    const bool showLevel =
        level >= 1 && !IsOneOf(GetObjectType(), Obstacle, Decor, Statue) && ClassId() != ClassIds::BrokenMilitaryBase;
    nameLevelBubble->UpdateNameLevel(DisplayName(), level, showLevel, /*greenLevel=*/false);
}

void MapObject::ReturnNameLevelBubbleToPool() {
    ReturnFollowingBubble(_nameLevelBubble, NameLevelBubbleCode);
}

// The hint

bool MapObject::RequestAndSetupHintBubble(Transform* objTransform) {
    if (!_hintBubble) {
        // Takes the given transform, else the model's own. If there is neither, place is null and
        // the bubble starts at the map position.
        const Transform* place = objTransform || !GameObject() ? objTransform : &GameObject()->GetTransform();
        _hintBubble = RequestBubble(HintBubbleCode(), place ? place->Position() : Position().ToVector3_XZ());
    }
    if (!_hintBubble) return false;
    Holder::BubbleCanvases->AttachBubble(*_hintBubble, HintBubbleLayer());
    SetBubbleRotationScript(_hintBubble.Get(), BubbleOffset(), /*autoScaling=*/true, objTransform);
    // Clearing the handlers also keeps repeated updates of the same bubble from adding
    // BubbleHitHandler twice.
    if (auto* collider = _hintBubble->GetComponent<ObjectCollider>()) {
        collider->OnTouch.Clear(); // The pool's bubble may have stood over another building.
        collider->OnTouch.Add(this, &MapObject::BubbleHitHandler);
    }
    return true;
}

void MapObject::ShowHint(Transform* objTransform, const std::string& text, const std::string& icon) {
    if (!RequestAndSetupHintBubble(objTransform)) return;
    if (auto* hint = _hintBubble->GetComponent<HintBubble>()) hint->UpdateHint(text, icon);
}

void MapObject::ReturnHintBubbleToPool() {
    // The handler goes before the bubble does, so a touch on it in the pool or over another object
    // does not reach this one.
    if (auto* collider = ComponentOf<ObjectCollider>(_hintBubble.Get())) collider->OnTouch.Clear();
    ReturnFollowingBubble(_hintBubble, HintBubbleCode());
}

// In battle

void MapObject::UpdateTargetBubble(int32_t attackerId) {
    if (AppGlobalState->BuilderOrVisit() || !ObjectTransform()) return;
    if (!_targetBubble) _targetBubble = RequestBubble(TargetBubbleCode, GameObject()->GetTransform().Position());
    if (!_targetBubble) return;
    _targetBubbleAttackerId = attackerId;
    // A new attacker replaces the stored id but does not prolong the bubble: a countdown that is
    // already running goes on to its end.
    if (!JobHelper::is_running(_disableTargetBubbleJob))
        _disableTargetBubbleJob = Job::make(DisableTargetBubbleRoutine());
}

Routine MapObject::DisableTargetBubbleRoutine() {
    for (float left = TARGET_BUBBLE_TIME; left > 0; left -= Time::SmoothDelta()) co_yield Step();
    ReturnTargetBubbleToPool();
}

void MapObject::ReturnTargetBubbleToPool() {
    // DisableTargetBubbleRoutine calls this as its last step, so the job killed here may be the
    // one that is running. Nothing should be added after that call.
    JobHelper::kill_job(std::exchange(_disableTargetBubbleJob, nullptr));
    ReturnFollowingBubble(_targetBubble, TargetBubbleCode);
}

void MapObject::UpdateHpDmgBubble(int32_t damage) {
    // Both the debug switch and the test server are required, so on other servers no such bubble
    // is requested here.
    if (!BattleVisualDebugHelper::DamageAndHP || !Feature::TestServer()) return;
    if (!_dmgHpBubble) {
        _dmgHpBubble = BattleVisualDebugHelper::RequestDefaultBubbleAndSetup(
            Position().ToVector3_XZ(), ObjectTransform(), DamageAndHPBubbleOffset());
    }
    if (_dmgHpBubble)
        BattleVisualDebugHelper::UpdateHint(_dmgHpBubble.Get(), Format("#GHP:{0}## #RDMG:{1}##)", HP(), damage));
}

void MapObject::ReleaseDmgHPBubble() {
    // The handle is emptied as the bubble is handed over, so a second call finds nothing to
    // release.
    if (_dmgHpBubble && Feature::TestServer())
        BattleVisualDebugHelper::ReleaseDefaultBubble(std::exchange(_dmgHpBubble, {}).Get());
}

void MapObject::ReturnDmgHpBubbleToPool() {
    ReturnFollowingBubble(_dmgHpBubble, DmgHpBubbleCode);
}

// Upgrade arrows

bool MapObject::HasUpgradeArrow() const {
    // Walls are left out of building arrows but can still carry a module arrow, since
    // SetUpgradeBubble asks for the two separately.
    return !IsWall() && HasModuleUpgradeArrow();
}

bool MapObject::HasModuleUpgradeArrow() const {
    return !IsOneOf(GetObjectType(), MapObjectType::Obstacle, MapObjectType::Decor, MapObjectType::Statue,
                    MapObjectType::Asteroid) &&
           !IsOneOf(ClassId(), ClassIds::Ship, ClassIds::BrokenShip, ClassIds::Factory, ClassIds::ZergBaseFactory) &&
           !dynamic_cast<const Unit*>(this);
}

bool MapObject::NeedShowUpgradeArrow() const {
    // The action is made just for its dry run, and an empty result is taken as leave to upgrade.
    // It is built on each call, so this is no cheap getter.
    return HasUpgradeArrow() && New<UpgradeAction>(_code, _state, _objectId)->DryRun().empty();
}

bool MapObject::NeedShowModuleUpgradeArrow() const {
    return HasModuleUpgradeArrow() && ModulesHighlight::CanUpgradeModule(_objectId);
}

void MapObject::SetUpgradeBubble() {
    const bool building = NeedShowUpgradeArrow(), module = NeedShowModuleUpgradeArrow();
    // The need is judged for this object, but the arrow is registered under the carrier's id and
    // position, and the carrier may be another object. Each kind is either registered or removed
    // on every call, so an outdated arrow does not stay.
    const MapObject& carrier = GetMapObjectToAttachUpgradeBubble();
    for (const auto& [primary, isNeeded] : {std::pair(true, building), std::pair(false, module)}) {
        if (isNeeded)
            UpgradeBubbles->RegisterUpgradeArrow(carrier.ObjectId(), carrier.GetUpgradeBubblePosition(), primary);
        else
            UpgradeBubbles->UnregisterUpgradeArrow(carrier.ObjectId(), primary);
    }
}

Vector3 MapObject::GetUpgradeBubblePosition() const {
    const Vector3 middle = GetFixedPosition();
    // Shifts by half the size less half a cell: an object 3 wide moves by 1, one 1 wide by 0.
    // Height() is the extent along z; the arrow's real height is the constant.
    return {middle.x + Width() * 0.5f - 0.5f, UPGRADE_BUBBLE_HEIGHT, middle.z + Height() * 0.5f - 0.5f};
}

void MapObject::ShowUpgradeBubble() {
    if (AppGlobalState->AppState == AppState::BaseEditor) return;
    // The position is refreshed before the fade, so the arrow appears where the object stands now.
    UpgradeBubbles->UpdateBubblePosition(_objectId, GetUpgradeBubblePosition());
    UpgradeBubbles->FadeIn(_objectId);
}

void MapObject::HideUpgradeBubble() {
    UpgradeBubbles->FadeOut(_objectId);
}

void MapObject::ReturnUpgradeBubbleToPool() {
    if (As<Unit>(this)) return; // Its id may be that of a building, whose arrow would go.
    // Both kinds are removed, whichever was registered.
    UpgradeBubbles->UnregisterUpgradeArrow(_objectId, /*primary=*/true);
    UpgradeBubbles->UnregisterUpgradeArrow(_objectId, /*primary=*/false);
}

} // namespace orvanta
