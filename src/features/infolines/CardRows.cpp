/*
 * Swaps one row of a card's field list for another in place, or appends it when the target is
 * absent.
 */
#include "features/infolines/CardRows.h"

namespace orvanta {

void CardRows::ReplaceFieldInfoOrAdd(Info::Fields& fieldsInfo, FieldsSetups target, FieldsSetups replacement) const {
    FieldInfoData* row = Get(replacement);
    // Without a replacement row the list stays as it was, target included.
    if (!row) return;
    const auto place = std::ranges::find(fieldsInfo, Ref(Get(target)));
    (place != fieldsInfo.end() ? *place : fieldsInfo.emplace_back()) = row;
}

} // namespace orvanta
