/*
 * Offers static queries about skins and shop packs, so there is no object to create and no state
 * to keep. Two kinds of number run through it: a class id names a skin at all its levels, while a
 * card code names one level of it, as codes 71 and 72 do for class 7. Both are plain int32_t, so
 * the compiler will not notice a mix-up, and the parameter names tell which is meant. The usual
 * flow is from class id to owned code to the card's fields. The bodies are split between two
 * source files, one for the data and one for looks.
 */
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// The underlying type is given so that the enum can be returned by value here without its full
// definition.
enum class RarityType : int32_t;
// Declared only, so code that looks inside a compensation must include CostValueType.h itself.
class CostValueType;
class Image;
class SceneObject;
class UISegmentedCardWidget;

// Skins of heroes, ships and buildings are cards: each class has a card for every level, and fragments that raise it.
// While another base is visited, its player's skins count.
class SkinsHelper {
public:
    // CanReset means that this skin is the one worn now. CanSet means that another or none is worn
    // and the change would be accepted.
    enum class SkinState : int32_t { NotAvailable = 0, CanSet = 1, CanReset = 2 };
    // One configured fragment with the number held. Code is the fragment's own code, not that of a
    // card.
    struct FragmentData {
        int32_t ClassId = 0, Code = 0, FragmentNum = 0, Count = 0;
        std::string Name() const { return {}; }
        bool Available() const { return Count > 0; }
    };
    // The level comes from the card's CC_Min_Drop, and the compensation from its SellPrice and
    // SellResource.
    struct CcMinLevelAndCompensation {
        int32_t minCcLevel = 0;
        Ref<CostValueType> compensation;
    };

    // The card that the player owns; 0 for none, or the first level's
    static int32_t GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit);
    // Takes the visited player into account and never falls back to the first level, unlike the
    // overload with flags.
    static int32_t GetSkinCode(std::string_view skinClassId);
    static int32_t GetSkinLevel(int32_t skinClassId);
    static int32_t GetSkinLevelFromCurrentWorld(int32_t skinClassId);
    static bool IsHeroSkin(int32_t skinClassId);
    // The same check as SkinCanBeSet for callers that have the id as a number.
    static bool SkinFirstLevelActivated(int32_t skinClassId) { return SkinCanBeSet(std::to_string(skinClassId)); }
    static bool SkinCanBeSet(std::string_view skinClassId);
    static bool SkinFirstLevelActivatedFromCurrentWorld(int32_t skinClassId);

    // What is worn; 0: nothing
    static int32_t GetSkinForObj(std::string_view objId, bool checkVisit);
    // Gives the class id of the skin, not a card code.
    static int32_t GetSkin(std::string_view objectId, bool isHero);
    static SkinState GetSkinState(int32_t heroId, int32_t skinClassId);
    static SkinState GetSkinStateForObj(int32_t objId, int32_t skinClassId);

    // What the configuration says
    static int32_t GetPerkClassIdForSkin(int32_t cardClassId);
    static int32_t GetPerkClassIdForSkinCode(int32_t cardCode);
    // Null if the class has no card of level 1.
    static Dictionary* GetFirstLevelCardConfigByClassId(int32_t classId);
    // Asks a Lua script first, while the two lists for objects read the cards directly.
    static std::vector<int32_t> CardsClassIdsForHero(int32_t heroClassId);
    static std::vector<int32_t> CardsClassIdsForObjectOfClass(int32_t classId);
    static std::vector<int32_t> CardsClassIdsForShipsSorted(int32_t classId);
    static int32_t GetHeroSkinFragmentsFameNeeded(int32_t cardClassId) { return GetCardRequiredFame(cardClassId); }
    static int32_t GetCardRequiredFame(int32_t skinClassId);
    static std::vector<std::string> GetCardMonths(int32_t skinClassId);         // as the card has them
    static std::vector<int32_t> GetHeroSkinFragmentsMonth(int32_t cardClassId); // 1 to 12
    static CcMinLevelAndCompensation GetCardRequiredCcLevel(int32_t skinClassId);

    // Packs of the shop, which harvesters bring
    static std::string GetHarvesterModelName(int32_t code, bool shop);
    static std::string GetHarvesterIconName(int32_t code);
    // A pack is shown with the icon of its harvester.
    static std::string GetPackIconId(int32_t packCode) { return GetHarvesterIconName(packCode); }
    static std::string GetPackNameLocalizationKey(int32_t packCode);
    static std::string GetPackName(int32_t packCode);
    static int32_t GetContainerCount(int32_t code);
    static int32_t GetContainerNextAt(int32_t code); // server seconds

    // Fragments
    static int32_t GetFragmentsCount(int32_t skinClassId, int32_t fragmentNum);
    // Index 0 is fragment 1.
    static std::vector<int32_t> GetCardFragments(int32_t cardClassId);
    static int32_t GetFragmentsToNextLevel(int32_t skinClassId); // 0 at the last level
    static bool CanUpgrade(int32_t skinClassId);
    // 0 if there is no such fragment.
    static int32_t GetFragmentsCode(int32_t skinClassId, int32_t fragmentNum);
    // Empty if no limit is set.
    static std::optional<int32_t> GetFragmentsLimit(int32_t skinClassId);
    static std::optional<std::vector<FragmentData>> GetAllFoundFragments(); // none: no cards at all
    static bool RequestCardsFragmentsAvalable();

    // How cards and harvesters look (SkinsHelper.Looks.cpp)
    static std::string GetCardDescription(int32_t cardClassId);
    static std::string GetCardIconId(int32_t classId);
    static std::string GetIconIdForCard(std::string cardClassId) { return cardClassId; }
    static RarityType GetCardRarityByCardCode(int32_t cardCode);
    static std::string_view GetRarityBorderId(int32_t cardCode);
    // Does nothing without an icon.
    static void CardIconSetup(UISegmentedCardWidget* icon, int32_t cardClassId, int32_t fragmentNum); // which shines
    static bool CardRarityBorderSetup(Image* borderImage, int32_t cardCode);
    // This overload takes a class id where the one for an Image takes a card code.
    static void CardRarityBorderSetup(UISegmentedCardWidget* icon, int32_t cardClassId);
    static std::string GetHarvesterPath(int32_t harvesterCode);
    static std::string GetHarvesterShopPath(int32_t harvesterCode);
    // The path is worked out at once, and the task then waits for the pool.
    static Task<Handle<SceneObject>> GetHarvesterModel(int32_t harvesterCode, CancellationToken token,
                                                       bool forRenderer);
    static Task<Handle<SceneObject>> GetHarvesterShopModel(int32_t harvesterCode, CancellationToken token,
                                                           bool forRenderer);
    // Takes models from either of the two calls above.
    static void ReleaseHarvesterModel(SceneObject* harvester, int32_t code);
    static int32_t GetTasksAvailableChanges();
};

} // namespace orvanta
