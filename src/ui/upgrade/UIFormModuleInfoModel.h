#pragma once

#include "ui/infolines/LineInfoModel.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

struct UIFormModuleInfoModel { // the window of one module card, as the scripts describe it
    UIWidgetFragmentedCardModel Card;
    Label Title, TopText1, TopText2; // rarity and type
    std::vector<LineInfoModel> LineInfoData;
    std::vector<FieldInfoModel> FieldInfoData;
    Label Description;
    Ref<UIButtonModel> ActivateButton, UpgradeButton, ApplyButton;
    bool ShowOwnerButton = false;
    BOOST_DESCRIBE_CLASS(UIFormModuleInfoModel, (),
                         (Card, Title, TopText1, TopText2, LineInfoData, FieldInfoData, Description, ActivateButton,
                          UpgradeButton, ApplyButton, ShowOwnerButton),
                         (), ())
};

} // namespace orvanta
