/*
 * Raises the events of the graphics form that has optional content, and swaps that content with a
 * loading text.
 */
#include "ui/settings/UIFormGraphicSettings.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Toggle.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormGraphicSettings> graphics;
static const Registered<UIFormGraphicSettingsWithContent> withContent;
static const Registered<UIFormContentSettings> contentAlone;

UIFormGraphicSettingsWithContent::~UIFormGraphicSettingsWithContent() = default;

void UIFormGraphicSettingsWithContent::AfterFormOpened() {
    UIForm::AfterFormOpened();
    // The base goes first, so that listeners meet a form that has finished its own opening.
    InvokeUIAction(AfterFormOpenedEvent);
}

void UIFormGraphicSettingsWithContent::OnOldWallVariantChange(bool isOn) {
    InvokeUIAction(OldWallVariantChangeEvent, New<UIEventArgsWithObj>(this, Value(isOn)));
}

void UIFormGraphicSettingsWithContent::SetupFormContentVisibility(bool visibility) {
    // The two always get opposite states: true shows the content and hides the loading text.
    SetShown(FormContent, visibility);
    SetShown(LoadingContentText, !visibility);
}

} // namespace orvanta
