/*
 * Writes the title and the remaining time of the attack timer. The title depends on the phase and
 * on whether a recording is being watched, the font style on retreat alone.
 */
#include "ui/battle/UIAttackTimer.h"

#include "app/root/AppGlobalState.h"
#include "config/texts/FormAttackTimerConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "model/world/LibModel.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormAttackTimerConstants;
using GlobalConstants::FormUtilityConstants;

static const Registered<UIAttackTimer> registered;

void UIAttackTimer::ShowTime(float timeLeft, bool battleStarted, bool retreat) {
    CounterTimer->SetZoFontStyle(retreat ? RetreatTimerStyle : NormalTimerStyle);
    // A streamed replay is not counted as a recording, so it gets the same titles as a battle.
    const bool isRecord = Holder::AppGlobalState->AppState == AppState::Replay && !Holder::LibModel->StreamingReplay;
    // The start is tested before retreat, so a retreat flag changes only the style until the
    // battle has begun.
    if (!battleStarted)
        Title->SetText(isRecord ? Texts::ReplayStartInText : Texts::BattleStartInText);
    else if (retreat)
        Title->SetText(Texts::RetreatEndInText);
    else
        Title->SetText(isRecord ? Texts::ReplayEndInText : Texts::BattleEndInText);
    // Negative time shows as zero and fractions are dropped: 125.9 becomes 125, shown as 2 minutes
    // and 5 seconds. Minutes are not folded into hours.
    const int32_t seconds = int32_t(std::max(0.0f, timeLeft));
    CounterTimer->SetText(Format(AttackTimerFormat, seconds / 60, FormUtilityConstants::m.Text(), seconds % 60,
                                 FormUtilityConstants::s.Text()));
}

} // namespace orvanta
