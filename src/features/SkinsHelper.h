#pragma once

namespace orvanta {

class SkinsHelper {
public:
    static int32_t GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit);
};

} // namespace orvanta
