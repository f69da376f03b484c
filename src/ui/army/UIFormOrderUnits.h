#pragma once

#include "ui/scroll/SharedScrollItemsPool.h"

namespace orvanta {

class UIFormOrderUnits {
public:
    using Pool = Ref<SharedScrollItemsPool::ScrollItemsPool>;

    // The rows that its queue takes as many of as it needs; none when they cannot be loaded.
    template <class T>
    static Task<Pool> SetupPool(int32_t count, CancellationToken token, Callback<void(Pool)> callback) {
        const Pool pool = co_await SharedScrollItemsPool::GetPool<T>(count, std::move(token));
        callback(pool);
        co_return pool;
    }
};

} // namespace orvanta
