/*
 * Compares each new list of buildings with the last one, shows effects for those that were added
 * and hides those that are gone. Effects come from a pool, and _poolUsers holds the user of each
 * by building key, while _lastItems remembers what the next list is compared with. A new refresh
 * restarts the animation token before it touches either, so older animations do not work on the
 * same effects.
 */
#include "views/base/BuildingsHighlight.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPoolUser.h"
#include "views/base/BuildingHighlightView.h"

namespace orvanta {

namespace {

constexpr float ShowSeconds = 1, HideSeconds = 2;

} // namespace

BuildingsHighlight::BuildingsHighlight() = default;
BuildingsHighlight::~BuildingsHighlight() = default;

void BuildingsHighlight::OnCreate() {
    for (const PrefabMap& prefab : _prefabs) _prefabsMap.Set(prefab.Width, prefab.PrefabName);
}

Task<> BuildingsHighlight::RefreshList(Items items, CancellationToken cancellation) {
    const CancellationToken animations = _animationTokenSource.Restart({cancellation});
    ReturnCutOff();
    // ReturnCutOff has to run first, as it also takes keys out of _lastItems. If the last list was
    // 1 and 2, the new one is 2 and 3, and 2 was cut off, then 2 and 3 are shown and 1 is hidden.
    const Items toShow = GetItemsToShow(_lastItems, items), toHide = GetItemsToHide(_lastItems, items);
    for (const Item& item : toShow) {
        co_await Show(item, animations);
        // Leaving here keeps _lastItems from being replaced by a list that was not fully shown.
        if (animations.IsCancelled()) co_return;
    }
    for (const Item& item : toHide) Hide(item.Key, animations).Forget();
    // The coroutine gets its own copy of the list, because it may still be waiting when items is
    // moved from on the next line.
    UpdatePositions(items, cancellation).Forget();
    _lastItems = std::move(items);
}

// An effect whose show was cut off is invisible. It is shown anew if the list still has its building.
void BuildingsHighlight::ReturnCutOff() {
    // Goes over a copy, since HideInstantly removes entries from _poolUsers.
    for (const auto& [key, user] : OrderedMap(_poolUsers)) {
        if (user->Present() && user->Present()->IsAppearing()) HideInstantly(key);
    }
}

BuildingsHighlight::Items BuildingsHighlight::GetItemsToShow(const Items& oldList, const Items& newList) {
    Items added;
    for (const Item& item : newList) {
        // Only the key counts: a building that moved is not new, and UpdatePositions takes its
        // effect along.
        if (std::ranges::find(oldList, item.Key, &Item::Key) == oldList.end()) added.push_back(item);
    }
    return added;
}

Task<> BuildingsHighlight::Show(Item item, CancellationToken cancellation) {
    // A width without a prefab gets no effect.
    const std::string* name = _prefabsMap.Find(item.Width);
    if (!name) co_return;
    const Handle<BuildingHighlightView> view = co_await GetEffect(item.Key, *name, cancellation);
    if (!view) co_return;
    view->GetTransform().SetPosition(item.Position);
    // Not awaited, so the next building need not wait a second for this one's animation.
    view->PlayShowAnimation(ShowSeconds, cancellation).Forget();
}

Task<Handle<BuildingHighlightView>> BuildingsHighlight::GetEffect(int32_t key, std::string name,
                                                                  CancellationToken cancellation) {
    // A building whose hide was cancelled still has its user, and showing it again reuses that
    // one.
    if (const Ref<PoolUser> known = _poolUsers.Get(key, nullptr)) co_return co_await known->GetObject(cancellation);
    const auto user = New<PoolUser>(std::move(name), ObjectPrefabType::Effect);
    // There is none once it is cancelled.
    const Handle<BuildingHighlightView> view = co_await user->GetObject(cancellation);
    // Stored only once there is an effect, so a cancelled request leaves no entry behind.
    if (view) _poolUsers.Set(key, user);
    co_return view;
}

Task<> BuildingsHighlight::Hide(int32_t key, CancellationToken cancellation) {
    const Ref<PoolUser> user = _poolUsers.Get(key, nullptr);
    if (!user) co_return;
    const Handle<BuildingHighlightView> view = co_await user->GetObject(cancellation);
    if (view) co_await view->PlayHideAnimation(HideSeconds, cancellation);
    // After a cancel the entry stays. RemoveAll cancels and returns the users itself, so going on
    // here would return this one twice.
    if (cancellation.IsCancelled()) co_return;
    user->ReturnToPool();
    _poolUsers.Remove(key);
}

Task<> BuildingsHighlight::UpdatePositions(Items items, CancellationToken cancellation) {
    for (const Item& item : items) {
        const Ref<PoolUser> user = _poolUsers.Get(item.Key, nullptr);
        if (!user) continue;
        const Handle<BuildingHighlightView> view = co_await user->GetObject(cancellation);
        if (view) view->GetTransform().SetPosition(item.Position);
    }
}

void BuildingsHighlight::HideInstantly(int32_t key) {
    const Ref<PoolUser> user = _poolUsers.Get(key, nullptr);
    if (!user) return;
    user->ReturnToPool();
    _poolUsers.Remove(key);
    // Forgetting the key makes the next comparison treat the building as new.
    if (const auto item = std::ranges::find(_lastItems, key, &Item::Key); item != _lastItems.end())
        _lastItems.erase(item);
}

void BuildingsHighlight::RemoveAll() {
    // Cancelled first, so that no animation goes on with an effect that is back in the pool.
    _animationTokenSource.Cancel();
    for (const auto& [key, user] : _poolUsers) user->ReturnToPool();
    _poolUsers.Clear();
    _lastItems.clear();
}

static const Registered<BuildingsHighlight> registered;

} // namespace orvanta
