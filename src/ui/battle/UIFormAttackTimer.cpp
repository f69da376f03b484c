/*
 * Passes the attack time on to the timer widget and shows the bubble with the shield time lost.
 */
#include "ui/battle/UIFormAttackTimer.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "ui/battle/UIAttackTimer.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormAttackTimer> registered;

void UIFormAttackTimer::ShowTime(float timeLeft, bool battleStarted, bool retreat) {
    AttackTimer->ShowTime(timeLeft, battleStarted, retreat);
}

// Give the loss as a positive number, as the minus sign comes from the format. The text is set
// before the bubble is shown, so an old value does not appear in it.
void UIFormAttackTimer::ShowUnderShieldScanBubble(int32_t cutTime) {
    UnderShieldScanCounter->SetText(Format(
        "-{0}", FormUtility::FormatSecondsWithoutZeros(cutTime, /*returnThree=*/false, /*shortTimeNames=*/true)));
    SetShown(UnderShieldScanBubble, true);
}

} // namespace orvanta
