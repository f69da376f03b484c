/*
 * Declares the list entry for a statue, which takes all it shows from a StatueItemData given to
 * Refresh and holds no state of its own beyond its widgets.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class SceneObject;
class UIIconValueCostCounter;
class UIRenderer3D;
class ZoFontStyle;
class ZoText;

class UIStatueWidget : public UIScrollItem { // one statue that the tech lab offers
public:
    Handle<ZoText> ItemNameText, LockedTextBlue, LockedTextWhite, UpgradeTimeText;
    Handle<UIIconValueCostCounter> Counter;
    Handle<UIRenderer3D> IconRenderer;
    Handle<SceneObject> LockedGroup, TimerGroup;
    // Refresh picks between these two by the Locked flag alone; whether the player can pay the
    // cost plays no part.
    Handle<ZoFontStyle> AvailableCrystallsCounterFontStyle, UnavailableCrystallsCounterFontStyle;

    void OnEnable() override;
    void Refresh(const Ref<IScrollItemData>& item) override;

private:
    // Works from the base class's ScrollItemData and not from an argument, so that OnEnable can
    // call it without having an item at hand.
    void DimIfLocked();
    BOOST_DESCRIBE_CLASS(UIStatueWidget, (UIScrollItem),
                         (ItemNameText, LockedTextBlue, LockedTextWhite, UpgradeTimeText, Counter, IconRenderer,
                          LockedGroup, TimerGroup, AvailableCrystallsCounterFontStyle,
                          UnavailableCrystallsCounterFontStyle),
                         (), ())
};

} // namespace orvanta
