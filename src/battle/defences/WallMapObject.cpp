/*
 * Controls which elements of a wall segment are shown, whether the wall renderer has it
 * registered, and how it sinks for passing units. Visibility is held as a bit mask and applied to
 * the transforms of the view. ClearPathForUnit and UnitWentAway keep a count of passing units, and
 * MoveY sends the wall back once that count is zero and the wait is over.
 */
#include "battle/defences/WallMapObject.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "views/map/MapView.h"
#include "visuals/controllers/WallProperties.h"

namespace orvanta {

static const Registered<WallMapObject> registered;

WallMapObject::~WallMapObject() = default;

WallProperties* WallMapObject::WallVc() const {
    return ViewPart<WallProperties>();
}

void WallMapObject::ApplyElementsVisibility(uint8_t in_elementsVisibility) {
    // Stored before the view is looked up, so the mask is kept even when there is no view to apply
    // it to.
    _elementsVisibility = in_elementsVisibility;
    const WallProperties* view = WallVc();
    if (!view) return;
    const auto show = [&](const Handle<Transform>& element, uint8_t mask) {
        if (element) element->GetSceneObject().SetActive((_elementsVisibility & mask) != 0);
    };
    show(view->Tower, WallVisualConst::TOWER_MASK);
    show(view->WallX, WallVisualConst::WALL_X_MASK);
    show(view->WallZ, WallVisualConst::WALL_Z_MASK);
    show(view->LongWallX, WallVisualConst::LONG_WALL_X_MASK);
    show(view->LongWallZ, WallVisualConst::LONG_WALL_Z_MASK);
}

void WallMapObject::ApplyElementsVisibility(bool tower_enable, bool wall_X_enable, bool wall_Z_enable,
                                            bool long_wall_X_enable, bool long_wall_Z_enable) {
    // Each flag counts as 0 or 1, so a product is either the mask or 0: tower and wall Z alone
    // give 1 | 4 = 5.
    ApplyElementsVisibility(static_cast<uint8_t>(
        tower_enable * WallVisualConst::TOWER_MASK | wall_X_enable * WallVisualConst::WALL_X_MASK |
        wall_Z_enable * WallVisualConst::WALL_Z_MASK | long_wall_X_enable * WallVisualConst::LONG_WALL_X_MASK |
        long_wall_Z_enable * WallVisualConst::LONG_WALL_Z_MASK));
}

void WallMapObject::SwapWallRowElementsDirection() {
    uint8_t bits = _elementsVisibility;
    for (const uint8_t pair : {WallVisualConst::WALL_XZ_MASK, WallVisualConst::LONG_WALL_XZ_MASK}) {
        // Flipping both bits of a pair trades X for Z: a tower with wall X, 3, becomes 3 ^ 6 = 5.
        // Without the test, a pair with neither bit set would come out with both.
        if (bits & pair) bits ^= pair;
    }
    ApplyElementsVisibility(bits);
}

void WallMapObject::UpdateWallRegistration(bool in_wallPrefubIsChange) {
    // The destination is tested along with the present height, so a wall that is about to move is
    // withdrawn before its model has left the ground.
    const bool rests =
        !IsDestroyed() && DestinationY().y == 0 && ObjectTransform() && ObjectTransform()->Position().y == 0;
    if (rests) {
        StaticDependenciesHolder::WallRenderMgr->RegisterWallSegment(*this, in_wallPrefubIsChange);
    } else {
        StaticDependenciesHolder::WallRenderMgr->UnregisterWallSegment(*this);
    }
}

void WallMapObject::SetRootObjActive(bool in_isActive) {
    if (Transform* model = ObjectTransform()) model->GetSceneObject().SetActive(in_isActive);
}

void WallMapObject::ResetWallGameObject(bool enableObjectTransform) {
    if (enableObjectTransform) SetRootObjActive(true);
    ApplyElementsVisibility(WallVisualConst::TOWER_MASK);
}

void WallMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    ResetWallGameObject(/*enableObjectTransform=*/true);
    BattleMapObject::ReleaseGameObject(immediate, forceDelete);
}

Task<> WallMapObject::ReloadAllWallsPrefabs() {
    StaticDependenciesHolder::WallRenderMgr->ClearAll();
    const Handle<MapView> view = StaticDependenciesHolder::AppViews->GetCurrentMapView();
    if (!view) co_return;
    std::vector<Ref<WallMapObject>> walls; // The table may change while a model loads.
    for (const auto& [id, object] : view->MapObjectsGeneral) {
        if (auto* wall = As<WallMapObject>(object.get())) walls.emplace_back(wall);
    }
    for (const Ref<WallMapObject>& wall : walls) {
        co_await wall->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, view->DestroyToken());
        // The map view may have gone while the load was suspended, so the handle is tested again
        // before use.
        if (!view) co_return;
        view->AdjustWall(wall.get(), /*in_wallPrefubIsChange=*/false);
    }
}

void WallMapObject::ClearPathForUnit() {
    // Counted even for a selected wall, so that the later UnitWentAway has something to take off.
    ++_unitMovingCounter;
    if (Selected()) return;
    _timeWaitingStarted = Time::Real();
    _lastDestination = Vector3{0, 0.2f, 0} - BubbleOffset();
    SetDestinationY(_lastDestination);
}

void WallMapObject::UnitWentAway() {
    // MoveY waits for exactly zero, so a surplus call must not push the count below it.
    _unitMovingCounter = std::max(_unitMovingCounter - 1, 0);
}

void WallMapObject::MoveY() {
    BattleMapObject::MoveY();
    if (_unitMovingCounter == 0 && !Selected() && Time::Real() - _timeWaitingStarted > WAITING_INTERVAL)
        MoveTransformsBack();
}

void WallMapObject::MoveTransformsBack() {
    const Vector3 change = DestinationY() - _lastDestination; // Somebody else may have lifted the wall meanwhile.
    // The squared length is compared, which allows a difference of about 0.00001. If the
    // destination is no longer the one set by ClearPathForUnit, it is left alone.
    if (Dot(change, change) < 9.9999994e-11f) SetDestinationY({});
}

} // namespace orvanta
