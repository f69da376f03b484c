/*
 * Answers small questions for map objects and buildings from the services in Holder: the clock,
 * the view of the base, configuration items, the world's upgrades and the bubble pool. Lookups
 * that find nothing give null or the caller's default instead of failing, so they can be chained,
 * as when an item from ItemOf goes straight into IntIn or TextIn. The services themselves, except
 * AppViews, must be in place before a call.
 */
#include "battle/objects/ObjectHelpers.h"

#include "app/root/AppViews.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

namespace objects {

bool Holds(std::span<const std::string> names, std::string_view name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

void AddOnce(std::vector<std::string>& names, std::string_view name) {
    if (!Holds(names, name)) names.emplace_back(name);
}

int32_t ServerTimeSec() {
    return Holder::SyncQueue->ServerTimeSec();
}

BuilderMapView* BaseView() {
    return Holder::AppViews ? Holder::AppViews->CityMapView() : nullptr;
}

Dictionary* ItemOf(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

int32_t IntIn(const Dictionary* item, std::string_view key, int32_t defaultValue) {
    return DictionaryUtils::GetIntOrDefault(item, key, defaultValue);
}

// A key that is present but holds None counts as missing; other values are turned into text,
// whatever their type.
std::string TextIn(const Dictionary* item, std::string_view key, std::string_view defaultValue) {
    const Value* value = item ? item->Find(key) : nullptr;
    return value && !value->IsNone() ? value->ToText() : std::string(defaultValue);
}

// All or nothing: one element that is not text voids the whole list. An empty list still gives a
// result, namely an empty vector, unlike a missing one.
std::optional<std::vector<std::string>> TextsIn(const Dictionary* item, std::string_view key) {
    const List* list = item ? (*item)[key].AsList() : nullptr;
    if (!list) return {};
    std::vector<std::string> texts;
    for (const Value& element : *list) {
        if (!element.AsText()) return {};
        texts.push_back(*element.AsText());
    }
    return texts;
}

// Text that names no ResourceType leads to the fallback as well.
ResourceType ResourceIn(const Dictionary* item, std::string_view key, ResourceType otherwise) {
    return EnumNamed<ResourceType>(TextIn(item, key)).value_or(otherwise);
}

int32_t CodeOfClass(int32_t classId) {
    return Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(classId));
}

// With no level in the world, class 3400 gives code 3401, the first level.
Dictionary* UnitOfClass(int32_t classId) {
    const int32_t code = CodeOfClass(classId);
    return Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code != 0 ? code : classId + 1);
}

std::string FirstErrorCode(const ActionBase& action) {
    const Ref<Dictionary> error = action.GetFirstError();
    return error ? ActionBase::ErrorCode(error.get()) : "";
}

SceneObject* RequestBubble(std::string_view code, const Vector3& position) {
    return ObjectsPool::instance().request_obj_instance(std::string(code), "1", position, {}, ObjectPrefabType::Bubble);
}

// The handle is emptied before the object goes back, so a second call does nothing. The code must
// be the one the bubble was requested with, as the pool is told it again.
void ReturnBubble(Handle<SceneObject>& bubble, std::string_view code) {
    if (SceneObject* object = std::exchange(bubble, {}).Get())
        ObjectsPool::instance().disable_obj(object, code, "1", ObjectPrefabType::Bubble);
}

void SetActive(std::span<const Handle<Transform>> parts, bool active) {
    for (const Handle<Transform>& part : parts) {
        if (part) part->GetSceneObject().SetActive(active);
    }
}

} // namespace objects

} // namespace orvanta
