/*
 * Fills a row with a name, a value and an icon, and hides the whole object or just the icon as the
 * data asks.
 */
#include "ui/infolines/UIFieldInfoWidget.h"

#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/forms/FormUtility.h"
#include "ui/infolines/FieldInfoData.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFieldInfoWidget> registered;

void UIFieldInfoWidget::Refresh(const FieldInfoData& data) {
    Label->SetText(data.GetName());
    Counter->SetText(data.CounterValue);
    GetSceneObject().SetActive(data.Visible);
    const auto* icon = GlobalConstants::FindIcon(GlobalConstants::FieldInfoConstants::IconsMapping, data.Icon);
    // The icon shows only if the mapping has an entry and setting its sprite succeeds; without an
    // entry the sprite call is skipped.
    Icon->GetSceneObject().SetActive(icon && FormUtility::SetImageFromAtlas(Icon.Get(), icon->Sprite));
}

} // namespace orvanta
