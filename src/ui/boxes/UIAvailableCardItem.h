/*
 * Declares the list item for a card that a pack may hold; Refresh takes the data in, and a click
 * goes out through one static event.
 */
#pragma once

#include "features/skins/AvailableCardClassData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class RectTransform;
class ZoText;

class UIAvailableCardItem : public UIScrollItem { // A pack may hold this card. If it is locked, it pays something else.
public:
    // The event is shared by all items of this type, so a listener has to tell them apart by the
    // card it is given.
    static inline Event<UIAvailableCardItem&> OnClickedEvent;

    Handle<Image> Icon, BorderIcon;
    std::vector<Handle<Image>> GrayableItems;
    Handle<RectTransform> PopupMarker;
    std::string CompensationGroupId;
    Handle<ZoText> CompensationCounter;

    // Gives none when the item holds no data of this type, so callers have to test it.
    Ref<AvailableCardClassData> Data() const { return As<AvailableCardClassData>(ScrollItemData); }
    void Refresh(const Ref<IScrollItemData>& value) override;
    void OnItemClicked() { OnClickedEvent(*this); }

private:
    BOOST_DESCRIBE_CLASS(UIAvailableCardItem, (UIScrollItem),
                         (Icon, BorderIcon, GrayableItems, PopupMarker, CompensationGroupId, CompensationCounter,
                          OnItemClicked),
                         (), ())
};

} // namespace orvanta
