#pragma once

#include "engine/base/tasks/Task.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Idle rows, one queue for each class of them: rows outlive the lists and forms that showed them.
class SharedScrollItemsPool {
public:
    class ScrollItemsPool : public RefCounted {
    public:
        explicit ScrollItemsPool(UIScrollItem& item) : _item(&item) {}
        ~ScrollItemsPool() override;
        // Gives the item that waits longest, or else a new one. There is none without a template.
        UIScrollItem* DequeueItem();
        void EnqueueItem(UIScrollItem& item);
        UIScrollItem* CreateItem() const;
        void AddToPool(int32_t count);
        void DestroyItems();
        int32_t Count() const { return int32_t(_items.size()); }
        // It is needed when the first template has ended with its form.
        void KeepTemplate(UIScrollItem& item) {
            if (!_item) _item = &item;
        }

    private:
        Handle<UIScrollItem> _item;
        std::deque<Handle<UIScrollItem>> _items;
    };

    // Gives the pool of the item's exact class, where the first template serves all.
    static Ref<ScrollItemsPool> GetPool(UIScrollItem* item);
    template <class T>
    static Task<Ref<ScrollItemsPool>> GetPool(int32_t countOfPrewarmWidgets, CancellationToken token) {
        if (const Ref<ScrollItemsPool> pool = FindPool(typeid(T))) co_return pool;
        const bool ready = co_await PrewarmWidget<T>(countOfPrewarmWidgets, token);
        co_return ready ? FindPool(typeid(T)) : Ref<ScrollItemsPool>();
    }
    template <class T> static Task<bool> PrewarmWidget(int32_t count, CancellationToken token) {
        return PrewarmWidget(std::string(TypeName<T>()), count, std::move(token));
    }
    static Task<bool> PrewarmWidget(std::string className, int32_t count, CancellationToken token);
    static void Clear();

private:
    static Ref<ScrollItemsPool> FindPool(const std::type_info& type);
};

} // namespace orvanta
