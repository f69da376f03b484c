/*
 * Puts cubes and hint bubbles from ObjectsPool into the battle scene and gives them back, and
 * keeps the list of unit classes whose paths are to be shown. Each request has a matching release
 * with the same code, version and prefab type. The release methods and UpdateHint accept null, so
 * a request that brought nothing can be passed straight on.
 */
#include "debug/sections/BattleVisualDebugHelper.h"

#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/SceneObject.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/bubbles/HintBubble.h"

namespace orvanta {

static const std::string cubeCode = "7777777", bubbleCode = GlobalConstants::HintBubbleCode, version = "1";

void BattleVisualDebugHelper::AddUnitToShowPath(int32_t classId) {
    // Keeps each class once, however often it is added.
    if (!PathEnabledForUnit(classId)) UnitsForPath.push_back(classId);
}

Task<> BattleVisualDebugHelper::ShowPath(std::vector<Int2> path) {
    constexpr float seconds = 3;
    // Handles, not bare pointers, are kept over the wait, and the release gets whatever Get then
    // returns, null included.
    std::vector<Handle<SceneObject>> cubes;
    for (const Int2& cell : path) cubes.emplace_back(RequestDefaultCube(cell.ToVector3_XZ()));
    if (co_await Frame::Delay(seconds, TimeKind::Game).Quietly()) co_return;
    for (const Handle<SceneObject>& cube : cubes) ReleaseDefaultCube(cube.Get());
}

SceneObject* BattleVisualDebugHelper::RequestDefaultCube(const Vector3& position) {
    return ObjectsPool::instance().request_obj_instance(cubeCode, version, position, {}, ObjectPrefabType::MapObject);
}

void BattleVisualDebugHelper::ReleaseDefaultCube(SceneObject* cube) {
    if (cube) ObjectsPool::instance().disable_obj(cube, cubeCode, version, ObjectPrefabType::MapObject);
}

SceneObject* BattleVisualDebugHelper::RequestDefaultBubbleAndSetup(const Vector3& position, Transform* follow,
                                                                   std::optional<Vector3> offset) {
    SceneObject* bubble =
        ObjectsPool::instance().request_obj_instance(bubbleCode, version, position, {}, ObjectPrefabType::Bubble);
    // Without an object there is nothing to attach, and the caller gets null.
    if (!bubble) return nullptr;
    if (auto* rotation = bubble->GetComponent<BubblesRotation>()) {
        rotation->SetObjTransform(follow);
        rotation->no_obj_transform_position = position;
        // Only a missing offset becomes (0, 2, 0); a given zero offset is kept.
        rotation->bubble_offset = offset.value_or(Vector3{0, 2, 0});
    }
    StaticDependenciesHolder::BubbleCanvases->AttachBubble(*bubble, GlobalConstants::MainBubblesLayer);
    return bubble;
}

void BattleVisualDebugHelper::UpdateHint(SceneObject* bubble, const std::string& text) {
    // A bubble without HintBubble is passed over as quietly as null.
    if (auto* hint = bubble ? bubble->GetComponent<HintBubble>() : nullptr) hint->UpdateHint(text);
}

void BattleVisualDebugHelper::ReleaseDefaultBubble(SceneObject* bubble) {
    if (bubble) ObjectsPool::instance().disable_obj(bubble, bubbleCode, version, ObjectPrefabType::Bubble);
}

} // namespace orvanta
