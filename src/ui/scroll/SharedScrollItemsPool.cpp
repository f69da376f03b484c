/*
 * Keeps idle rows in queues that live in one static map, keyed by the exact class of the row.
 * GetPool makes a queue on first demand, with the given row as its template; DequeueItem hands out
 * a waiting row or a fresh copy, and EnqueueItem takes a row back. PrewarmWidget finds a template
 * by class name and fills its queue ahead of need.
 */
#include "ui/scroll/SharedScrollItemsPool.h"

#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"

namespace orvanta {

using Pool = SharedScrollItemsPool::ScrollItemsPool;

static std::unordered_map<std::type_index, Ref<Pool>>& Pools() {
    static std::unordered_map<std::type_index, Ref<Pool>> pools;
    return pools;
}

SharedScrollItemsPool::ScrollItemsPool::~ScrollItemsPool() = default;

UIScrollItem* SharedScrollItemsPool::ScrollItemsPool::CreateItem() const {
    return _item ? SceneObject::Instantiate(*_item) : nullptr;
}

UIScrollItem* SharedScrollItemsPool::ScrollItemsPool::DequeueItem() {
    while (!_items.empty()) {
        UIScrollItem* item = _items.front().Get();
        _items.pop_front();
        // The scene of this item has ended.
        if (!item) continue;
        // This marks rows that waited in the queue; a copy made below does not get the mark here.
        item->fromPool = true;
        return item;
    }
    return CreateItem();
}

void SharedScrollItemsPool::ScrollItemsPool::EnqueueItem(UIScrollItem& item) {
    // The item ends with the list that it stands on.
    if (item.IsEnding()) return;
    // Without a parent, the row no longer ends together with the list that showed it.
    item.GetTransform().SetParent(nullptr, false);
    _items.emplace_back(&item);
}

void SharedScrollItemsPool::ScrollItemsPool::AddToPool(int32_t count) {
    for (int32_t i = 0; i < count; ++i)
        if (UIScrollItem* item = CreateItem()) EnqueueItem(*item);
}

void SharedScrollItemsPool::ScrollItemsPool::DestroyItems() {
    // The queue is emptied before the first row is destroyed. The template stays, so the pool can
    // still make new rows.
    for (const Handle<UIScrollItem>& item : std::exchange(_items, {}))
        if (item) DestroyObject(&item->GetSceneObject());
}

Ref<Pool> SharedScrollItemsPool::FindPool(const std::type_info& type) {
    const auto found = Pools().find(type);
    return found == Pools().end() ? nullptr : found->second;
}

Ref<Pool> SharedScrollItemsPool::GetPool(UIScrollItem* item) {
    if (!item) return nullptr;
    // typeid looks at the object itself, so a derived row gets a queue of its own even through a
    // base pointer.
    Ref<Pool>& pool = Pools()[typeid(*item)];
    if (!pool) pool = New<Pool>(*item);
    pool->KeepTemplate(*item);
    return pool;
}

// The name is taken by value because the coroutine still compares it after the wait.
Task<bool> SharedScrollItemsPool::PrewarmWidget(std::string className, int32_t count, CancellationToken token) {
    const Handle<SceneObject> found =
        co_await StaticDependenciesHolder::ResourcesManager->FindTemplateForFormItemAsync(className, token);
    if (token.IsCancelled() || !found) co_return false;
    for (UIScrollItem* item : found->GetComponents<UIScrollItem>()) {
        if (ClassInfo::Of(*item).Name() != className) continue;
        GetPool(item)->AddToPool(count);
        co_return true;
    }
    co_return false;
}

void SharedScrollItemsPool::Clear() {
    for (const auto& [type, pool] : std::exchange(Pools(), {})) pool->DestroyItems();
}

} // namespace orvanta
