#pragma once

#include "app/root/AppGlobalState.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Transform.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class ActionBase;
class BuilderMapView;

// Short ways to the world, the configuration and the clock, for the sources of map objects and buildings.
namespace objects {

using ClassIds = GlobalConstants::ObjectsClassIds;

template <class T> bool IsOneOf(T value, std::same_as<T> auto... others) {
    return (... || (value == others));
}
bool Holds(std::span<const std::string> names, std::string_view name);
void AddOnce(std::vector<std::string>& names, std::string_view name);

int32_t ServerTimeSec();
BuilderMapView* BaseView(); // none while no base is shown

// Each of these takes none for an item too.
Dictionary* ItemOf(int32_t code);
int32_t IntIn(const Dictionary* item, std::string_view key, int32_t defaultValue = 0);
std::string TextIn(const Dictionary* item, std::string_view key, std::string_view defaultValue = {});
std::optional<std::vector<std::string>> TextsIn(const Dictionary* item, std::string_view key); // of a list of texts
ResourceType ResourceIn(const Dictionary* item, std::string_view key, ResourceType otherwise = ResourceType::none);

int32_t CodeOfClass(int32_t classId);     // the level that the current world has of it; 0 for none
Dictionary* UnitOfClass(int32_t classId); // the item of that level, else of the first

std::string FirstErrorCode(const ActionBase& action);

// Bubbles come from the pool; none when it has no such template.
SceneObject* RequestBubble(std::string_view code, const Vector3& position);
void ReturnBubble(Handle<SceneObject>& bubble, std::string_view code); // and forgets it

template <class T> T* ComponentOf(const SceneObject* object) {
    return object ? object->GetComponent<T>() : nullptr;
}
template <class T> T* ComponentBelow(const SceneObject* object) {
    return object ? object->GetComponentBelow<T>(Search::ActiveOnly) : nullptr;
}
void SetActive(std::span<const Handle<Transform>> parts, bool active);

} // namespace objects

} // namespace orvanta
