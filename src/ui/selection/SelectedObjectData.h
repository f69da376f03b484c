#pragma once

#include "engine/base/Ref.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class SelectedObjectData : public RefCounted { // one action button of the selected object's bar
public:
    enum class TextStyle : int32_t { available = 0, unavailable = 1 };
    enum class ProgressColor : int32_t { Yellow = 0, Green = 1 };

    bool IsHidden = false, disabled = false;
    std::string actionName, ClassId;
    std::string WhyDisabled;      // what a grey button answers; "": it can't be pressed
    std::string mainText, iconId; // Without them the action's own caption and icon show.
    std::string mainTextOverride, InventoryIconId, InventoryActionIconId, energy, progressText;
    ResourceType resource1{}, resource2{};
    std::string additionalText1, additionalText2, additionalText3, additionalText4;
    TextStyle mainTextStyle{}, additionalTextStyle1{}, additionalTextStyle2{}, additionalTextStyle3{},
        additionalTextStyle4{};
    float progress = -1, timeProgress = -1; // With -1 there is no bar.
    ProgressColor progressColor = ProgressColor::Green;

    bool Equals(const SelectedObjectData& other) const; // The caption, styles and resources do not count.
    static TextStyle GetTextStyleForUserResources(ResourceType resource, int32_t cost);
};

} // namespace orvanta
