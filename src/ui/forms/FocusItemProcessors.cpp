/*
 * Turns an entry's distance from the middle into one alpha shared by the target images.
 */
#include "ui/forms/FocusItemProcessors.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace orvanta {

static const Registered<AbstractFocusItemProcessor> abstractFocusItemProcessor;
static const Registered<FocusItemAlpha> focusItemAlpha;

AbstractFocusItemProcessor::~AbstractFocusItemProcessor() = default;
FocusItemAlpha::~FocusItemAlpha() = default;

void FocusItemAlpha::OnFocusItemDistanceChanged(float distance) {
    // With alphaDistance 200, a distance of 50 gives 0.25; without a positive alphaDistance the
    // images get alphaMax.
    const float share = alphaDistance > 0 ? std::clamp(distance / alphaDistance, 0.0f, 1.0f) : 1;
    Show(alphaMin + (alphaMax - alphaMin) * share);
}

void FocusItemAlpha::Show(float alpha) {
    for (const Handle<Image>& target : targets)
        if (target) target->SetAlpha(alpha);
}

} // namespace orvanta
