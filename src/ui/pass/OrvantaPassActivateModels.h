/*
 * Plain records for the activation lines of the season pass, read by the pass forms and the
 * promotion classes. Boost.Describe lists their fields by name, so a new field must be added to
 * that list as well to be seen by reflection.
 */
#pragma once

#include "model/world/PassItemType.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// The scripts describe in these records how each line of the pass can be activated.

struct OrvantaPassVisualData {
    std::string BigIcon, SmallIcon, TokenIcon, TextStyle;
    Label Description;
    BOOST_DESCRIBE_CLASS(OrvantaPassVisualData, (), (BigIcon, SmallIcon, TokenIcon, TextStyle, Description), (), ())
};

struct OrvantaPassPromoModel {
    Label Till, Title;     // The first counts down.
    int32_t PromoTill = 0; // server seconds
    BOOST_DESCRIBE_CLASS(OrvantaPassPromoModel, (), (Till, Title, PromoTill), (), ())
};

class OrvantaPassActivateWidgetModel : public RefCounted {
public:
    PassItemType PassType{};
    OrvantaPassVisualData VisualData;
    Ref<UIButtonModel> ActionButton;
    // UIFormBuyGoldPass offers activation by token if this is set on the golden line and HasBought
    // is not.
    bool ByTokens = false;
    Label TokensText;
    bool HasBought = false;
    Label BoughtText, LockedReason;
    int32_t InApp = 0;
    // Empty means no promotion; a value that is present counts as one even with blank texts and a
    // time of 0.
    std::optional<OrvantaPassPromoModel> Promo;
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateWidgetModel, (),
                         (PassType, VisualData, ActionButton, ByTokens, TokensText, HasBought, BoughtText, LockedReason,
                          InApp, Promo),
                         (), ())
};

struct OrvantaPassActivateData {
    Label Title;
    std::vector<Ref<OrvantaPassActivateWidgetModel>> Passes;
    BOOST_DESCRIBE_CLASS(OrvantaPassActivateData, (), (Title, Passes), (), ())
};

} // namespace orvanta
