/*
 * Offers a static helper giving the short text of a buff.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class Statue : public BuilderMapObject {
public:
    static std::string GetShortBuffText(int32_t buffCode, int32_t value);
};

} // namespace orvanta
