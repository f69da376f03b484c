/*
 * Declares the part of a card that joins a description with pooled line scales and a row of perk
 * tiles, which are filled by position and looked up by class id.
 */
#pragma once

#include "ui/army/UIUnitOrderItemWidgetNormal.h"
#include "ui/infolines/UILineScaleWidget.h"

namespace orvanta {

class ShipInfoWidget : public UIBase { // The ship's card shows its energy and its perks in this.
public:
    ~ShipInfoWidget() override;
    Handle<ZoText> Description;
    std::vector<Handle<UILineScaleWidget>> LineScaleWidgetsPool;
    std::vector<Handle<UIUnitOrderItemWidgetNormal>> PerkItems;

    void ResetAll();
    void RefreshPerksInfo(const ScrollItems& data);
    // Null when no perk tile holds that class.
    UIUnitOrderItemWidgetNormal* GetItem(int32_t classId) const;
    void ShowSkinMainPerkIndicator(int32_t classId);
    void RefreshDescription(std::string_view text);
    BOOST_DESCRIBE_CLASS(ShipInfoWidget, (UIBase), (Description, LineScaleWidgetsPool, PerkItems), (), ())
};

} // namespace orvanta
