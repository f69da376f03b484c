#pragma once

namespace orvanta {

class SkinsHelper {
public:
    static std::string GetPackIconId(int32_t packCode);
    static std::string GetPackNameLocalizationKey(int32_t packCode);
    static int32_t GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit);
};

} // namespace orvanta
