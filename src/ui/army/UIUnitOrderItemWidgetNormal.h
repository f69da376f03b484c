/*
 * Declares a selectable card for a unit or perk, whose selection is announced through one static
 * event shared by all instances.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
// Only declared here, so code that uses the result of Data() must include the full type itself.
class UnitDetails;
class ZO_Btn;
class ZoText;

// It shows a kind of unit or perk on an info card. Of all that exist, at most one is selected.
class UIUnitOrderItemWidgetNormal : public UIScrollItem {
public:
    ~UIUnitOrderItemWidgetNormal() override;
    // A listener hears of selections on every card and has to tell them apart by the argument.
    static inline Event<UIUnitOrderItemWidgetNormal&> OnItemSelectedEvent;

    Handle<SceneObject> IconContainer, LockedGroup, LevelCounterRoot;
    Handle<ZoText> LockedText, NewItemText, LevelCounter;
    Handle<ZO_Btn> InfoButton;
    Handle<Image> Icon, CheckedImage, Selection, MainShipSkinPerkIndicator;

    void OnCreate() override;
    void OnRemoved() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    Ref<UnitDetails> Data() const;
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    void SetMainShipSkinPerk(bool isMain);
    void SetLevel(int32_t level);

private:
    void OnItemSelected(UIUnitOrderItemWidgetNormal& item);
    bool _selected = false;
    // The click and selection methods are not described, so Boost.Describe finds only the handles.
    BOOST_DESCRIBE_CLASS(UIUnitOrderItemWidgetNormal, (UIScrollItem),
                         (IconContainer, LockedGroup, LevelCounterRoot, LockedText, NewItemText, LevelCounter,
                          InfoButton, Icon, CheckedImage, Selection, MainShipSkinPerkIndicator),
                         (), ())
};

} // namespace orvanta
