#pragma once

#include "ui/infolines/LineInfoModel.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

struct UIFormModuleInfoModel {
    UIWidgetFragmentedCardModel Card;
    // The top texts are the rarity and the type.
    Label Title, TopText1, TopText2;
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
