/*
 * Raises the button of an open sheet, by height or by position, and switches the sheets' contents.
 * The resting height and place are remembered once per object and shared by its buttons, so one
 * object suits one row of equal buttons.
 */
#include "ui/widgets/SheetButtons.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/controls/ZO_Btn.h"

namespace orvanta {

void SheetButtons::Lay(std::initializer_list<Sheet> sheets, int32_t lift) {
    for (const Sheet& sheet : sheets) {
        Lift(sheet.Button, sheet.IsOpen, lift);
        sheet.Content.SetActive(sheet.IsOpen);
    }
}

void SheetButtons::Lift(ZO_Btn& button, bool isOpen, int32_t lift) {
    button.SetInteractable(!isOpen);
    const float by = isOpen ? static_cast<float>(lift) : 0;
    if (auto* size = button.GetComponent<LayoutElement>()) { // Its row keeps it on one line, so it grows.
        // Taken before the first button grows, so repeated calls do not add up: from 80 with a
        // lift of 12, an open button gets 92 and a closed one 80.
        if (!_initialHeight) _initialHeight = size->PreferredHeight();
        size->SetMinHeight(*_initialHeight + by);
        return size->SetPreferredHeight(*_initialHeight + by);
    }
    RectTransform& place = button.rectTransform();
    if (!_initialY) _initialY = place.AnchoredPosition().y;
    place.SetAnchoredPosition({place.AnchoredPosition().x, *_initialY + by});
}

} // namespace orvanta
