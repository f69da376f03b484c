/*
 * Sets the battle button's caption and shows or hides its mark for counter attacks.
 */
#include "ui/battle/UIFormBattleButton.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/GuiButtons.h"
#include "engine/scene/Fields.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormBattleButton> registered;

void UIFormBattleButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(GlobalConstants::GuiButtons::BattleText.Text());
}

// Zero or a negative count hides the mark. The text is written either way, which does no harm
// while the group is hidden.
void UIFormBattleButton::EnableCounterAttacks(int32_t newCount) {
    SetShown(CounterAttacksGroup, newCount > 0);
    SetAttacksCounter(newCount);
}

void UIFormBattleButton::SetAttacksCounter(int32_t) {
    CounterAttacks->SetText(GlobalConstants::DialogStrings::SignExclamation.Text());
}

// No gray flag is kept here, and ButtonClicked does not ask for one before it invokes the
// callback.
void UIFormBattleButton::ControlGrayState(bool gray) {
    UIExtentions::SetGrayScale(Button.Get(), gray);
}

} // namespace orvanta
