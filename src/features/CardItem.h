#pragma once

#include "model/Label.h"

namespace orvanta {

enum class CardType : int32_t { none = 0, ship = 1, hero = 2, module = 3 };
BOOST_DESCRIBE_ENUM(CardType, none, ship, hero, module)

struct CardItem { // one card, as the scripts describe it
    int32_t ClassId = 0;
    int32_t Code = 0; // of one level of the class
    Label Name;
};

} // namespace orvanta
