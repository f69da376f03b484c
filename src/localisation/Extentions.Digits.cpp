// The members of Extentions that need more than core/ may know.
#include "core/collections/Extentions.h"

#include "localisation/TextHelper.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

std::string Extentions::ToDigitString(int32_t number, bool smallSpaceSeparator) {
    return TextHelper::ToDigitNumber(number, smallSpaceSeparator);
}

std::string Extentions::ToDigitString(float number, bool smallSpaceSeparator, int32_t digitsAfterPoint) {
    return TextHelper::ToDigitNumber(number, smallSpaceSeparator, digitsAfterPoint);
}

// The test goes by numeric order: each member declared from entity_fr to impulse_cr counts as a
// crystal, and so would a new one inserted between them. statue_booster counts as well, wherever
// it is declared.
bool Extentions::IsCrystal(PassRewardType type) {
    return (type >= PassRewardType::entity_fr && type <= PassRewardType::impulse_cr) ||
           type == PassRewardType::statue_booster;
}

} // namespace orvanta
