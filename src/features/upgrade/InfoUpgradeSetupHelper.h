#pragma once

#include "engine/base/Value.h"
#include "features/upgrade/InfoSetupData.h"

namespace orvanta {

enum class ConfigSections : int32_t;
enum class ZergForgeBuffName : int32_t;
class ActionBase;
class AppGlobalState;
class AuroraBuilderMapObject;
class AvailableTechnologyItem;
class ConfigQueryHelpers;
class CostValueType;
class Hero;
class InfoUpgradeSetup;
class LibModel;
class MapObjectValueRequest;
class MapObjectValueSource;
class MapObjectValueSourceBase;
class MapView;
class WorldCardsHelper;
struct BarrierPerksScrollModel;
struct ZergBuffData;

// One helper writes the values of one object into the rows of a card, and is dropped. Its static functions answer what
// else the screens of cards ask. features/upgrade/README.md tells how the pieces work together.
class InfoUpgradeSetupHelper : public RefCounted {
public:
    using InfoSetupData = orvanta::InfoSetupData;
    using SetupParameters = orvanta::SetupParameters;
    using Factory = orvanta::Factory<InfoUpgradeSetupHelper, SetupParameters>;
    using TechnologyItems = std::vector<Ref<AvailableTechnologyItem>>;
    enum class ValueCalcType : int32_t { Raw = 0, Buffed = 1, BuffedWithCards = 2 }; // the last one adds the modules

    struct Levels { // at the last level, the next one is the current one
        Dictionary *Current = nullptr, *Next = nullptr, *Max = nullptr;
    };

    struct Values { // writes a number, then in green what buffs add, then in orange what modules add
        float Raw = 0, Buffed = 0, BuffedWithCards = 0;
        bool Percentage = false, Minus = false, Seconds = false;
        std::string_view BuffCustomFormat;
        std::string GetString() const;
    };

    InfoUpgradeSetupHelper(SetupParameters setup, MapObjectValueSource& valueSource,
                           ConfigQueryHelpers& configQueryHelpers, WorldCardsHelper& worldCardsHelper,
                           AppGlobalState& appGlobalState, LibModel& libModel);
    ~InfoUpgradeSetupHelper() override;
    static Ref<InfoUpgradeSetupHelper> Create(SetupParameters setup);

    // ---- Filling (features/infolines/CardField.cpp, CardLine.cpp)

    class CardField; // fills one row, like CardLine
    class CardLine;
    void SetValuesToFieldInfoDataItems(const Info::Fields& items);
    void SetValuesToLineScaleInfoDataItems(const Info::Lines& items, bool setupZergBuffParamsInstantly,
                                           ZergBuffData* contextParam);
    void SetValuesForRuzozUniqueAbilitiesDataList(const Info::Abilities& items);

    // ---- Values as they act in the world (features/infolines/InfoUpgradeSetupHelper.Values.cpp)

    const SetupParameters& Setup() const { return _setup; }
    Levels GetLevels() const;
    Hero* GetHeroObject() const;
    ConfigSections GetConfigSection(int32_t code) const;
    // Without a record, the card's current one is meant.
    Ref<MapObjectValueRequest> CreateRequest(const Dictionary* data, bool raw, bool includeModules,
                                             bool includeOverrideCardCodes) const;
    MapObjectValueSourceBase& ValueSource() const { return *_valueSource; }
    int32_t GetPropertyIntValue(std::string_view fieldName, const Dictionary* config = nullptr,
                                int32_t defaultValue = 0) const; // with buffs and modules
    int32_t GetPropertyIntValue(ValueCalcType valueCalcType, std::string_view fieldName,
                                const Dictionary* config = nullptr, int32_t defaultValue = 0,
                                bool includeOverrideCardCodes = false) const;
    int32_t GetPerkDurationValue(const Dictionary* config) const; // milliseconds, like the next
    int32_t GetPerkTotalDuration(const Dictionary* data, bool raw, bool includeOverrideCardCodes) const;
    int32_t GetDamagePerShot(ValueCalcType kind, const Dictionary* config) const;
    int32_t GetDamagePerSecond(ValueCalcType kind, const Dictionary* config) const;
    float CalculateAttackCoolDown(ValueCalcType kind, const Dictionary* config = nullptr) const; // seconds
    Dictionary* GetBlackHoleBombPerkConfig(const Dictionary* config) const;
    std::optional<Levels> GetCcCannonOverrideConfigs(bool info, const MapObject* selectedObject) const;
    static Dictionary* GetReplicantPerkUnitConfig(const MapObject* heroplace);
    static Dictionary* GetCcCannonConfig(int32_t cannonCode);
    static int32_t GetFirstCcCannonCode(const Dictionary* config); // 0 unless the next level has a cannon

    // ---- The forge of the zergs (the same file)

    static ZergForgeBuffName GetZergBuffKey(std::string_view propertyName);
    static std::vector<std::string> ForgeBuffNameToPropertyName(ZergForgeBuffName buff);
    static bool IsPercent(ZergForgeBuffName buff);
    static bool IsMultipliedBy100(ZergForgeBuffName buff);
    static float GetZergBuffAbsoluteValue(int32_t buffValue, bool isMultipliedBy100, bool isPercent,
                                          float counterValue);
    static int32_t GetZergBuffedValue(int32_t origValue, int32_t buffValue, ZergForgeBuffName buff);
    int32_t GetZergForgeBuffValue(int32_t cellId, ZergForgeBuffName type) const;
    int32_t GetZergBuffValue(int32_t cellId, ZergForgeBuffName buff, ZergBuffData* contextParam) const;
    void SetupZergBuffProperty(LineScaleInfoData& data, bool instantly, ZergBuffData* contextParam,
                               std::string_view configPropertyNameOverride = {});
    float CorrectValuesByZergBuffs(const LineScaleInfoData& data, ZergForgeBuffName property) const;

    // The least and the most that the forge may change a zerg by: in all, and with one feeding
    static Int2 GetZergPropertyChangeLimit(int32_t zergClassId, ZergForgeBuffName buff);
    static Int2 UnitDamageChangeLimits(int32_t classId);
    static Int2 UnitHPChangeLimits(int32_t classId);
    static Int2 UnitWallDmgChangeLimits(int32_t classId);
    static Int2 UnitMoveSpeedChangeLimits(int32_t classId);
    static Int2 UnitAttackSpeedChangeLimits(int32_t classId);
    static Int2 UnitDamageChangeInterval(int32_t classId);
    static Int2 UnitHPChangeInterval(int32_t classId);
    static Int2 UnitWallDmgChangeInterval(int32_t classId);
    static int32_t UnitMoveSpeedChangeInterval(int32_t classId);
    static int32_t UnitAttackSpeedChangeInterval(int32_t classId);
    static Dictionary* GetReforgeConfig();
    static Dictionary* GetReforgeConfigForUnit(int32_t unitCode);

    // ---- Cards, their levels and their texts (InfoUpgradeSetupHelper.cpp)

    static Info* GetInfoByClassId(int32_t classId, bool info, bool ccCannon); // none: the class has no card
    static bool ContainsInfo(int32_t classId, bool info, bool ccCannon) {
        return GetInfoByClassId(classId, info, ccCannon);
    }
    static std::optional<Levels> GetConfigsForUnit(int32_t code);
    static std::optional<Levels> GetConfigsForBuildings(int32_t code);
    static Levels LevelsOfUnit(Dictionary* current);
    static std::string GetDescriptionKey(bool info, const Dictionary* configCurrentLevel,
                                         const Dictionary* configNextLevel);
    static std::string GetLocalizedItemName(bool info, const Info* setup, bool isUnit,
                                            const Dictionary* configCurrentLevel, const Dictionary* configNextLevel,
                                            MapObject* selectedObject, std::string_view heroSkinName);
    static std::string GetLocalizedItemDescription(bool info, const Info* setup, const Dictionary* configCurrentLevel,
                                                   const Dictionary* configNextLevel, MapObject* selectedObject);
    static std::optional<int32_t> GetSkinSpecialParam(int32_t currentSkinCode, std::string_view property);
    static std::string GetHeroSkinSpecialParamsStr(int32_t currentSkinCode, std::string_view property,
                                                   std::string_view formatStrCurrentValue,
                                                   std::string_view formatStrNextValue, bool absValues);
    static std::string GetZergDamagePerSecondsInfoPopupText(const LineScaleInfoData& data);
    static std::string GetUnitDamagePerShortInfoPopupText(const LineScaleInfoData& data);
    static inline int32_t SkinnedObjectId = 0, SkinnedObjectSkinClassId = 0; // of the last preview
    static void RememberObjectIdSkinClass(int32_t objectId, int32_t skinClass);

    // ---- What an upgrade takes and gives. Prices come from dry runs of the very commands.

    struct UpgradeCost {
        Ref<CostValueType> Cost;
        bool IsError = false; // A lack of resources is no error here.
        std::string ErrorStr;
        bool HasUpgradeExtractorsError = false;
        int32_t RequiredLevelUpItemsCount = 0;
    };
    std::string GetBuildTimeStr(const InfoSetupData& data) const;
    static std::string GetExperienceStrForUnitPerk(int32_t experience);
    static int32_t GetExperienceForUnitPerk(int32_t code);
    static int32_t GetExperienceForBuilding(MapObject* selectedObject);
    static UpgradeCost GetUpgradeCostForBuilding(MapView* view, const Dictionary* nextLevelItemConfig,
                                                 MapObject& selectedObject, bool isCcCannonUpgrade,
                                                 bool isUpgrade2Action);
    static UpgradeCost GetUpgradeCostForUnitPerk(MapView* view, MapObject* selectedObject,
                                                 const Dictionary* nextLevelItemConfig);
    static UpgradeCost GetUpgradeCostFromAction(ActionBase& action, MapView* view,
                                                const Dictionary* nextLevelItemConfig, MapObject& selectedObject,
                                                bool isUpgrade2Action);
    static int32_t GetRequiredLevelUpExtractorsCount(MapView* view, const Dictionary* nextLevelItemConfig);
    static Ref<CostValueType> GetUpgradeCost(MapObject& selectedObject, const Dictionary* nextLevelItemConfig,
                                             bool isUpgrade2Action);
    static std::string GetCardUpgradeErrorsFromAction(int32_t cardClassId); // "" unless fragments lack

    // ---- The list under a card

    static TechnologyItems GetTechnologyItems(MapView& view, const Dictionary* config);
    static void GetAvailableSquadUnits(TechnologyItems& listNew, bool visiting);
    static void GetFactoriesUnits(MapView& view, TechnologyItems& listNew, bool zergBase);
    static std::vector<std::string> GetAvailablePerks(MapObject* selectedObject, AuroraBuilderMapObject* aurora);
    static std::vector<std::string> GetAvailablePerksForBuilder();
    static BarrierPerksScrollModel GetBarrierPerksModel(int32_t barrierId, bool isInfo);

    // ---- The model (InfoUpgradeSetupHelper.Model.cpp)

    // Decides what the card shows: a model by path, one by code, or an icon. The callbacks of the data do it.
    static Task<> SetupRendererForInfoUpgradeView(InfoSetupData data);
    // Finds the model of the skin that a hero's place or the ship shows; false for their own looks.
    static bool GetSkinCode(const Info* setup, MapObject* selectedObject, std::string& code,
                            std::optional<int32_t> forSkinClassId);

private:
    SetupParameters _setup;
    std::unique_ptr<MapObjectValueSourceBase> _valueSource;
    ConfigQueryHelpers& _configQueryHelpers;
    WorldCardsHelper& _worldCardsHelper;
    AppGlobalState& _appGlobalState;
    LibModel& _libModel;
    // A later line of a kind counts on from the earlier one.
    std::map<ZergForgeBuffName, int32_t> _currentZergBuffValues;
};

} // namespace orvanta
