/*
 * Colours a text, holds the colour for a while and fades it back in unscaled time. The waiting
 * time is a field and not a local of the task, so ResetHighlightWaitTime can prolong a hold that
 * is under way.
 */
#include "ui/motion/HighlightImage.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<HighlightImage> registered;

HighlightImage::~HighlightImage() = default;

void HighlightImage::OnCreate() {
    // Highlight could not read this, as the text may still be coloured by an earlier run. If no
    // text is found here, the fade ends in white.
    if (Text()) _normalColor = _text->GetColor();
}

ZoText* HighlightImage::Text() {
    if (!_text) _text = GetSceneObject().GetComponentBelow<ZoText>(Search::ActiveOnly);
    return _text.Get();
}

void HighlightImage::Highlight() {
    if (!GetSceneObject().ActiveInHierarchy() || !Text()) return;
    _text->SetColor(HighlightedColor);
    ResetHighlightWaitTime();
    SwitchOff(_run.Restart({DestroyToken()})).Forget();
    if (CheckedImage) CheckedImage->SetActive(true);
}

Task<> HighlightImage::SwitchOff(CancellationToken token) {
    for (; wait_time < HighlightTime; wait_time += Time::UnscaledDelta()) co_await Frame::Next(token);
    for (float elapsed = 0; elapsed < LerpDuration && _text; elapsed += Time::UnscaledDelta()) {
        _text->SetColor(Lerp(HighlightedColor, _normalColor, elapsed / LerpDuration));
        co_await Frame::Next(token);
    }
    // The loop ends before the share reaches 1, so the exact colour is set here.
    if (_text) _text->SetColor(_normalColor);
}

} // namespace orvanta
