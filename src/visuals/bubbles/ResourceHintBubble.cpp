/*
 * Fills a counter with an amount and, if there is one, the icon of a resource or a crystal. The
 * two public overloads differ just in the enum they take and share one template. Fading is left to
 * the caller, who sets the opacity from outside.
 */
#include "visuals/bubbles/ResourceHintBubble.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/Layout.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

static const Registered<ResourceHintBubble> registered;

ResourceHintBubble::~ResourceHintBubble() = default;

// Fits any enum that has a value called none, which gives the text without an icon.
template <class Kind> static void ShowAmount(UIIconValueCostCounter& counter, std::string_view text, Kind kind) {
    if (kind == Kind::none) return counter.SetupText(text, {});
    counter.SetupTextAndIcon(text, kind, {}, /*iconFromRight=*/false, TextAnchor::MiddleCenter);
}

void ResourceHintBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

void ResourceHintBubble::UpdateHint(std::string_view text, ResourceType iconType) {
    ShowAmount(*Counter, text, iconType);
}

void ResourceHintBubble::UpdateHint(std::string_view text, CrystalType iconType) {
    ShowAmount(*Counter, text, iconType);
}

void ResourceHintBubble::SetOpacity(float value) {
    CanvasGroup->SetAlpha(value);
}

} // namespace orvanta
