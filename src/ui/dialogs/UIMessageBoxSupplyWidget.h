#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class UIMessageBoxSupplyWidget : public UIBase { // offers of what is missing, inside a message box
public:
    UIAction<> OnItemClickEvent;
};

} // namespace orvanta
