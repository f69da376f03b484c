/*
 * Fills a profile cell with a drone's icon, and with either its level or, for a locked drone, a
 * grey icon and the lock.
 */
#include "ui/drones/UIDroneProfileItem.h"

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/widgets/UILevelCounter.h"

namespace orvanta {

static const Registered<UIDroneProfileItem> registered;

void UIDroneProfileItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    Data = As<ProfileArmyData>(data);
    // With other data the cell keeps its old look, though Data is already null.
    if (!Data) return;
    FormUtility::SetImageFromAtlas(icon.Get(), std::to_string(Data->ClassId));
    UIExtentions::SetGrayScale(icon.Get(), Data->IsLocked);
    level->SetLevel(Data->Level);
    level->GetSceneObject().SetActive(!Data->IsLocked);
    locked->SetActive(Data->IsLocked);
}

} // namespace orvanta
