/*
 * Shows a drone's icon and level, and while an upgrade runs also dims the drone, shows a label and
 * disables the button.
 */
#include "ui/drones/UIDroneInfoWidget.h"

#include "config/GlobalConstants.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UILevelCounter.h"

namespace orvanta {

static const Registered<UIDroneInfoWidget> registered;

void UIDroneInfoWidget::Init(const HeroDroneData& data) {
    droneUpgradeText->SetText(
        Format("<sprite name=time>\n{0}", GlobalConstants::FormReinforceConfirmationConstants::HeroUpgrade.Text()));
    // The label, the fade and the button are set in both cases, so a reused widget doesn't keep
    // the state of an earlier drone.
    droneUpgradeText->GetSceneObject().SetActive(data.IsUpgraded);
    FormUtility::SetImageFromAtlas(droneIcon.Get(), data.Icon);
    droneFadeGroup->SetAlpha(data.IsUpgraded ? 0.6f : 1);
    droneLevel->SetLevel(data.Level);
    button->SetInteractable(!data.IsUpgraded);
}

} // namespace orvanta
