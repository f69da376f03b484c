/*
 * Switches the parts of the first screen on and off and writes its percentage, passing over parts
 * that are not set.
 */
#include "ui/loading/UIFormFirstScreen.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"

namespace orvanta {

UIFormFirstScreen::~UIFormFirstScreen() = default;

void UIFormFirstScreen::Disable() {
    GetSceneObject().SetActive(false);
}

void UIFormFirstScreen::SetLoading(bool enabled) {
    if (_loading) _loading->SetActive(enabled);
}

void UIFormFirstScreen::SetProgress(bool enabled) {
    if (!_progressText) return;
    // Cleared first, so that an old percentage is not seen when the text is shown again.
    _progressText->SetText("");
    _progressText->GetSceneObject().SetActive(enabled);
}

void UIFormFirstScreen::UpdateProgress(float progress) {
    // Rounds to whole percents: 0.426 gives 43%.
    if (_progressText) _progressText->SetText(Format("{0}%", static_cast<int32_t>(std::nearbyint(progress * 100))));
}

static const Registered<UIFormFirstScreen> registered;

} // namespace orvanta
