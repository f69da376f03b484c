#pragma once

#include "ui/infolines/ZergUniqueAbility.h"

namespace orvanta {

// Every ability that only some zergs have. Their cards share these objects.
class ZergUniqAbilities {
public:
    ZergUniqAbilities();
    ZergUniqueAbility* Get(ZergUniqueAbility::Types type) const;

private:
    std::map<ZergUniqueAbility::Types, Ref<ZergUniqueAbility>> _abilities;
};

} // namespace orvanta
