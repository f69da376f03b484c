/*
 * Shows one kind of given unit with its count, icon and level; Refresh needs a non-null item.
 */
#include "ui/army/UISquadManagementUnitWidget.h"

#include "engine/base/Value.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UISquadManagementUnitWidget> registered;

void UISquadManagementUnitWidget::Refresh(Ref<AvailableTechnologyItem> data) {
    _data = std::move(data);
    Counter->SetText(IntKey(_data->ItemsCount()));
    Icon->GetTransform().Parent()->GetSceneObject().SetActive(
        FormUtility::SetImageFromAtlas(Icon.Get(), IntKey(_data->class_id)));
    int32_t lit = _data->level;
    // Level 2 with three stars compares 2, 1 and 0 with zero, so the first two light up and the
    // third is hidden.
    for (const Handle<Image>& star : Stars) SetShown(star, lit-- > 0);
}

} // namespace orvanta
