/*
 * Lights or darkens a star by showing or hiding its StarOn object.
 */
#include "ui/settings/UIFeedbackStar.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFeedbackStar> registered;

void UIFeedbackStar::SetChecked(bool isOn) {
    StarOn->SetActive(isOn);
}

} // namespace orvanta
