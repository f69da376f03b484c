#pragma once

namespace orvanta {

class SkinsHelper {
public:
    static std::vector<int32_t> CardsClassIdsForHero(int32_t heroClassId);
    static std::vector<int32_t> CardsClassIdsForObjectOfClass(int32_t classId);
    static std::string GetPackIconId(int32_t packCode);
    static std::string GetPackNameLocalizationKey(int32_t packCode);
    static int32_t GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit);
};

} // namespace orvanta
