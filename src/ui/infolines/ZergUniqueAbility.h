#pragma once

#include "ui/infolines/FieldInfoData.h"
#include "ui/infolines/LineScaleInfoData.h"

namespace orvanta {

class ZergUniqueAbility : public InfoParam { // A zerg's card lists what only this zerg can do.
public:
    enum class Types : int32_t {
        None,
        TargetCc,
        TargetSquad,
        TargetResources,
        WallsJump,
        PuddleAfterDeath,
        HugeDamage,
        WallsDamage,
        GivesBirthToFly
    };
    BOOST_DESCRIBE_NESTED_ENUM(Types, None, TargetCc, TargetSquad, TargetResources, WallsJump, PuddleAfterDeath,
                               HugeDamage, WallsDamage, GivesBirthToFly)

    Types Type{};
    std::vector<FieldsInfoValueType> FieldInfoDataReplacement; // The ability takes the place of these fields.
    Ref<FieldInfoData> ValueFormFieldInfo;
    Ref<LineScaleInfoData> ValueFormLineScaleInfo;

    std::string IconId() const;
    std::string Description() const;
};

} // namespace orvanta
