#pragma once

#include "features/infolines/CardRowKinds.h"
#include "features/upgrade/Info.h"

namespace orvanta {

struct UnitUpgradingInfo;

// This is the catalogue of card layouts: what the info card and the upgrade card of each class show. It holds no
// values; InfoUpgradeSetupHelper writes those into the rows.
class InfoUpgradeSetup {
public:
    using UnitUpgradingInfo = orvanta::UnitUpgradingInfo;
    struct UpgradingUnitData {
        int32_t ClassId = 0, Code = 0;
        std::shared_ptr<orvanta::UnitUpgradingInfo> UnitUpgradingInfo;
    };
    static constexpr int32_t OffsetBetween6FieldsInfoWidgetsWithButton = 10;

    InfoUpgradeSetup();

    // The rows outlive every rebuilding of the cards.
    std::map<ScalesSettingType, Ref<LineScaleInfoData>> LineScalesSettingsDic;
    std::map<FieldsSetups, Ref<FieldInfoData>> FieldsInfoSettingsDic;
    std::map<ZergUniqueAbility::Types, Ref<ZergUniqueAbility>> ZergUniqAbilities;
    LineScaleInfoData* Get(ScalesSettingType type) const { return In(LineScalesSettingsDic, type); }
    FieldInfoData* Get(FieldsSetups setup) const { return In(FieldsInfoSettingsDic, setup); }
    ZergUniqueAbility* Get(ZergUniqueAbility::Types type) const { return In(ZergUniqAbilities, type); }
    void ReplaceFieldInfoOrAdd(Info::Fields& fieldsInfo, FieldsSetups target, FieldsSetups replacement) const;

    std::map<std::string, Ref<Info>, std::less<>> ClassesInfo; // See Info::GetKey.
    void InitializeClassesInfo();                              // It asks the scripts and the locale, once.
    void ReinitializeClassesInfo();
    Info* Find(std::string_view key); // It builds the cards when that has not happened yet.
    Info* FindByConfig(const Dictionary* config, bool info, bool ccCannon,
                       bool squadCannonMode); // The class id goes before the logic class.

    static LineScaleInfoData::SubInfoSetup GetHitpointsSubInfoSetup();

private:
    template <class Map, class Key> static typename Map::mapped_type::element_type* In(const Map& map, const Key& key) {
        const auto found = map.find(key);
        return found != map.end() ? found->second.get() : nullptr;
    }
    void MakeLineScales();
    void MakeFields();
    void MakeAbilities();
    void LinkPopups();

    bool _initialized = false;
};

} // namespace orvanta
