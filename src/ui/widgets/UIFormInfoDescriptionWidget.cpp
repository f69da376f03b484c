/*
 * Sets a description's text and fades its canvas group between 0 and showAlpha, in unscaled time.
 */
#include "ui/widgets/UIFormInfoDescriptionWidget.h"

#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormInfoDescriptionWidget> registered;

UIFormInfoDescriptionWidget::UIFormInfoDescriptionWidget() = default;
UIFormInfoDescriptionWidget::~UIFormInfoDescriptionWidget() = default;

void UIFormInfoDescriptionWidget::SetText(std::string_view text) {
    description->SetText(text);
}

void UIFormInfoDescriptionWidget::Fade(bool show) {
    // The flag changes when the fade starts, not when it ends, so a click halfway through turns
    // the fade round.
    _isShow = show;
    // The earlier tween would otherwise go on writing the same alpha.
    if (_tween) _tween->Kill();
    _tween = Tweens::Fade(*canvasGroup, show ? showAlpha : 0, showDuration)->SetEase(Ease::Linear)->SetUnscaled();
}

} // namespace orvanta
