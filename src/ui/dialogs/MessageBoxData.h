#pragma once

#include "model/world/Label.h"

namespace orvanta {

class UIButtonModel;

struct MessageBoxData { // what a message box says, as scripts give it
    Label Title, Description;
    Ref<UIButtonModel> YesButton;
    BOOST_DESCRIBE_CLASS(MessageBoxData, (), (Title, Description, YesButton), (), ())
};

struct MessageBoxDataResult { // A script answers with the box to confirm, or with why there is none.
    std::optional<orvanta::MessageBoxData> MessageBoxData;
    std::optional<Label> Error;
    BOOST_DESCRIBE_CLASS(MessageBoxDataResult, (), (MessageBoxData, Error), (), ())
};

struct SellLimitRarityMessageData { // This offers to sell the items for which the inventory has no room.
    Label Title, Description, SellPriceText;
    int32_t Count = 0;
    BOOST_DESCRIBE_CLASS(SellLimitRarityMessageData, (), (Title, Description, SellPriceText, Count), (), ())
};

} // namespace orvanta
