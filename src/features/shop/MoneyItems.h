#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ShopItemDetails;

class MoneyItems { // What the shop offers for money. A tap on such an item buys nothing in this game.
public:
    static bool Has(const Dictionary* record);
    static Ref<ShopItemDetails> Create(int32_t code, const Dictionary* record); // none while it is not on offer
};

} // namespace orvanta
