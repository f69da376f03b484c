/*
 * Declares static lookups that lead from class ids and pack codes to skins, cards and fragments.
 * The class keeps no state, so each answer depends on the arguments and on data held elsewhere.
 */
#pragma once

namespace orvanta {

class SkinsHelper {
public:
    static std::vector<int32_t> CardsClassIdsForHero(int32_t heroClassId);
    static std::vector<int32_t> CardsClassIdsForObjectOfClass(int32_t classId);
    static std::string GetPackIconId(int32_t packCode);
    static std::string GetPackNameLocalizationKey(int32_t packCode);
    static int32_t GetFragmentsToNextLevel(int32_t classId); // 0 at the last level
    static int32_t GetFragmentsCount(int32_t classId, int32_t fragmentNum);
    static int32_t GetFragmentsCode(int32_t classId, int32_t fragmentNum);
    static bool IsHeroSkin(int32_t classId);
    static bool CanUpgrade(int32_t classId);
    static int32_t GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit);
};

} // namespace orvanta
