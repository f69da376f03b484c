/*
 * Chooses which of three marks a button wears, or switches the whole counter off. A new mark goes
 * before an exclamation mark, and both go before the number.
 */
#include "ui/widgets/UIButtonCounter.h"

#include "config/texts/DialogStrings.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIButtonCounter> registered;

UIButtonCounter::~UIButtonCounter() = default;

void UIButtonCounter::OnEnable() {
    if (NewLabel) NewLabel->SetText(GlobalConstants::DialogStrings::NewUnit);
}

void UIButtonCounter::ShowOnly(const Handle<SceneObject>& part) {
    // DisableMessagesCounter may have switched the whole object off, so it comes back on before a
    // part is chosen.
    GetSceneObject().SetActive(true);
    for (const Handle<SceneObject>& each : {Exclamation, DigitalCounter, New})
        if (each) each->SetActive(each == part);
}

void UIButtonCounter::SetupCounter(int32_t count, bool showNew, bool showExclamationMark) {
    // The Russian word is too long for the label.
    if (showNew) return ShowOnly(L10N::Localization() == "RU" ? Exclamation : New);
    if (showExclamationMark) return ShowOnly(Exclamation);
    if (count < 1) return DisableMessagesCounter();
    if (Counter) Counter->SetText(std::to_string(count));
    // With a limit of 1, a count of 1 shows its digit and a count of 2 the exclamation mark.
    ShowOnly(count <= MaxBeforeExclamationValue ? DigitalCounter : Exclamation);
}

} // namespace orvanta
