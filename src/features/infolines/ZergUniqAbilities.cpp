/*
 * Builds one ZergUniqueAbility per row of a local table and returns it by type. The map owns the
 * abilities, and callers get plain pointers.
 */
#include "features/infolines/ZergUniqAbilities.h"

#include "features/infolines/FieldsInfoSettingsDic.h"

namespace orvanta {

using Types = ZergUniqueAbility::Types;

struct AbilitySetting {
    Types Type;
    std::vector<FieldsInfoValueType> FieldInfoDataReplacement;
    std::string_view ValueFormLineScaleInfo; // The property whose bar tells how strong the ability is.
};

ZergUniqAbilities::ZergUniqAbilities() {
    const AbilitySetting settings[] = {
        {Types::TargetCc, {FieldsInfoValueType::FavoriteTarget}, ""},
        {Types::TargetResources, {FieldsInfoValueType::FavoriteTarget}, ""},
        {Types::HugeDamage, {}, "WallsDmgMultipler"},
        {Types::TargetSquad, {FieldsInfoValueType::FavoriteTarget}, ""},
        {Types::WallsDamage, {}, "WallsDmgMultipler"},
        {Types::WallsJump, {}, ""},
        {Types::PuddleAfterDeath, {}, ""},
        {Types::GivesBirthToFly, {}, ""},
    };
    for (const AbilitySetting& setting : settings) {
        ZergUniqueAbility& ability = *(_abilities[setting.Type] = New<ZergUniqueAbility>());
        ability.Type = setting.Type;
        ability.FieldInfoDataReplacement = setting.FieldInfoDataReplacement;
        // Only HugeDamage and WallsDamage name a property. The other six abilities get no bar, so
        // readers have to expect it to be missing.
        if (setting.ValueFormLineScaleInfo.empty()) continue;
        LineScaleInfoData& line = *(ability.ValueFormLineScaleInfo = New<LineScaleInfoData>());
        // Same computation and property as the WallDamage bar of LineScalesSettingsDic, but a
        // separate object without icon, label or colours.
        line.UniqType = LineScaleInfoData::LineScaleUniq::ZergWallDamage;
        line.ConfigPropertyName = setting.ValueFormLineScaleInfo;
    }
}

// Null for a type without a row; find avoids inserting an empty entry.
ZergUniqueAbility* ZergUniqAbilities::Get(Types type) const {
    const auto found = _abilities.find(type);
    return found != _abilities.end() ? found->second.get() : nullptr;
}

} // namespace orvanta
