/*
 * Switches between the record, stop and play buttons of the screen recorder. Each method sets
 * visibility outright and stores no state, so the last call wins and their order matters.
 */
#include "ui/battle/UIFormRecordScreen.h"

#include "engine/scene/Fields.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"

namespace orvanta {

static const Registered<UIFormRecordScreen> registered;

void UIFormRecordScreen::SetupButtons(bool record) {
    SetShown(recordButton, record);
    SetShown(stopRecordButton, !record);
}

void UIFormRecordScreen::ShowPlayButton(bool show) {
    SetShown(playButton, show);
    SetShown(recordButton, !show);
    SetShown(stopRecordButton, !show);
}

void UIFormRecordScreen::HideButtons() {
    for (const Handle<ZO_Btn>& button : {recordButton, stopRecordButton, playButton}) SetShown(button, false);
}

void UIFormRecordScreen::EnableRecordButton(bool enable) {
    recordButton->SetInteractable(enable);
    // The gray is set by hand along with the interactable flag, so the two always agree here.
    UIExtentions::SetGrayScale(recordButton.Get(), !enable);
}

} // namespace orvanta
