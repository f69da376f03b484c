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
        UIScrollItem* DequeueItem(); // the one that waits longest, else a new one; none without a template
        void EnqueueItem(UIScrollItem& item);
        UIScrollItem* CreateItem() const;
        void AddToPool(int32_t count);
        void DestroyItems();
        int32_t Count() const { return int32_t(_items.size()); }
        void KeepTemplate(UIScrollItem& item) { // when the first one has ended with its form
            if (!_item) _item = &item;
        }

    private:
        Handle<UIScrollItem> _item; // the template
        std::deque<Handle<UIScrollItem>> _items;
    };

    static Ref<ScrollItemsPool> GetPool(UIScrollItem* item); // of its exact class; the first template serves them all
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
