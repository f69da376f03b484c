#include "ui/widgets/SheetButtons.h"

#include "engine/ui/RectTransform.h"
#include "ui/controls/ZO_Btn.h"

namespace orvanta {

void SheetButtons::Lay(std::initializer_list<Sheet> sheets, int32_t lift) {
    for (const Sheet& sheet : sheets) {
        RectTransform& place = sheet.Button.rectTransform();
        if (!_initialY) _initialY = place.AnchoredPosition().y;
        place.SetAnchoredPosition({place.AnchoredPosition().x, *_initialY + float(sheet.IsOpen ? lift : 0)});
        sheet.Button.SetInteractable(!sheet.IsOpen);
        sheet.Content.SetActive(sheet.IsOpen);
    }
}

} // namespace orvanta
