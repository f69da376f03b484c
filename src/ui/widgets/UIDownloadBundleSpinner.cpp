/*
 * Fades a download indicator in and out and writes its progress as a percentage. Show and Hide
 * both go through Fade, which replaces the running fade job with a new one that starts from the
 * current alpha.
 */
#include "ui/widgets/UIDownloadBundleSpinner.h"

#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIDownloadBundleSpinner> registered;

UIDownloadBundleSpinner::~UIDownloadBundleSpinner() = default;

void UIDownloadBundleSpinner::Show() {
    Fade(true);
}

void UIDownloadBundleSpinner::Hide() {
    _currentPercent = 0;
    Fade(false);
}

void UIDownloadBundleSpinner::UpdateCounter(const DownloadStatus& status) {
    const auto percent = static_cast<int32_t>(std::nearbyint(status.Percent() * 100));
    // After 43, a status of 40 still shows 43. A finished download sets the number back to 0, as
    // Hide does, so that the next one can count up again.
    _currentPercent = status.IsDone ? 0 : std::max(_currentPercent, percent);
    if (Counter) Counter->SetText(Format("{0}%", _currentPercent));
}

void UIDownloadBundleSpinner::Fade(bool in) {
    if (!CG) return;
    if (in && Content) Content->SetActive(true);
    // Two fades at once would both write the alpha.
    JobHelper::kill_job(_fadeJob);
    _fadeJob = Job::make(FadeTo(this, in ? 1.0f : 0.0f));
}

Routine UIDownloadBundleSpinner::FadeTo(Handle<UIDownloadBundleSpinner> self, float alpha) {
    // The time shrinks with the distance: from 0.4 to 1 at 0.15 s it takes 0.09 s. At the target
    // already, the loop is skipped and nothing is divided by zero.
    const float from = self->CG->Alpha(), duration = std::abs(alpha - from) * self->fadeDuration;
    for (float elapsed = 0; elapsed < duration; elapsed += Time::UnscaledDelta()) {
        self->CG->SetAlpha(from + (alpha - from) * elapsed / duration);
        co_yield orvanta::Step();
        // The spinner or its group may have gone during the step.
        if (!self || !self->CG) co_return;
    }
    self->CG->SetAlpha(alpha);
    if (alpha == 0 && self->Content) self->Content->SetActive(false);
}

} // namespace orvanta
