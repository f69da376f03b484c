/*
 * Tints a countdown by the seconds it has left, and lowers a text's smallest automatic size until
 * its height fits.
 */
#include "ui/text/TextCompanions.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<TimerColor> timerColor;
static const Registered<ZoTextAutoSizeChecker> autoSizeChecker;

void TimerColor::OnCreate() {
    _text = GetComponent<ZoText>();
    _text->TimeRemain.Add(this, &TimerColor::OnTimeRemain);
}

void TimerColor::OnTimeRemain(int32_t seconds) {
    // With RemainSeconds 10, 10 seconds still show DefaultColor and 9 show RemainColor.
    _text->SetColor(seconds < RemainSeconds ? RemainColor : DefaultColor);
}

void ZoTextAutoSizeChecker::OnCreate() {
    _text = GetComponent<ZoText>();
    // Both limits start equal, so the text begins at its largest size and OnLateFrame only lowers
    // the minimum.
    _text->SetAutoSizeMin(_text->AutoSizeMax());
}

void ZoTextAutoSizeChecker::OnLateFrame() {
    constexpr float step = 0.25f;
    if (_text->GetText().empty() || _text->PreferredHeight() <= _text->Rectangle().LocalRect().height) return;
    if (_text->AutoSizeMin() <= step) return; // Such a text fits at no size.
    _text->SetAutoSizeMin(_text->AutoSizeMin() - step);
    _text->ForceMeshUpdate();
}

} // namespace orvanta
