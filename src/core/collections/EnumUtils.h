#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Value.h"

namespace orvanta {

enum class RarityType : int32_t { Common = 0, Rare = 1, Epic = 2, Legendary = 3, Special = 4 };
BOOST_DESCRIBE_ENUM(RarityType, Common, Rare, Epic, Legendary, Special)

class EnumUtils {
public:
    // A member's exact name, or the number of a member; otherwise false and the zero value.
    template <class E> static bool TryParse(const Value& value, E& result) {
        std::optional<E> member;
        if (const std::string* name = value.AsText()) {
            member = EnumNamed<E>(*name);
        } else if (const auto number = value.AsInt(); number && IsDefined(static_cast<E>(*number))) {
            member = static_cast<E>(*number);
        }
        result = member.value_or(E{});
        return member.has_value();
    }

    static std::string_view GetBorderSpriteId(RarityType rarity);
    static std::string_view GetLevelBackSpriteId(RarityType rarity);
};

} // namespace orvanta
