#pragma once

namespace orvanta {

class InventoryHelper {
public:
    static void ResetInventoryData();
};

} // namespace orvanta
