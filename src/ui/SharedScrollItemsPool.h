/*
 * Declares one static call, needing no object, to clear the pool.
 */
#pragma once

namespace orvanta {

class SharedScrollItemsPool {
public:
    static void Clear();
};

} // namespace orvanta
