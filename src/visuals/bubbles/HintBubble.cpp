/*
 * Shows a hint in a bubble either as text or as an icon, one panel at a time, and keeps the
 * bubble's touch area as large as its panel. UpdateHint chooses the panel and hands icons on to
 * SetIcon; HintPanel fits the collider above it whenever it is enabled or its rectangle changes.
 */
#include "visuals/bubbles/HintBubble.h"

#include "config/Feature.h"
#include "config/Icons.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/world/Collider.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubbleParts.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

static const Registered<HintBubble> registered;
static const Registered<HintPanel> registeredPanel;

HintBubble::~HintBubble() = default;

void HintBubble::OnCreate() {
    Hint->SetEmptyTimeFormatStrings();
}

void HintBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

void HintBubble::UpdateHint(std::string_view text, std::string_view icon_name, bool force) {
    // Only the icon name is compared, so a new text under the same name needs force. Without an
    // icon name the text is set every time.
    if (!force && !icon_name.empty() && icon_name == _cashed_icon_name) return;
    _cashed_icon_name = icon_name;
    const bool asIcon = Feature::IconHintBubble() && !icon_name.empty();
    ShowPart(iconPanel, asIcon);
    ShowPart(hintPanel, !asIcon);
    if (asIcon)
        SetIcon(icon_name);
    else
        Hint->SetText(text);
}

void HintBubble::SetIcon(std::string_view icon_name) {
    const std::string_view iconId = GlobalConstants::SelectedObjectIcons::Get(icon_name);
    // A name without an icon leaves the earlier picture and size in place.
    if (iconId.empty()) return;
    const Vector2 size = icon_name == "rearm" ? mineIconSize : commonIconSize;
    iconLayoutElement->SetPreferredWidth(size.x);
    iconLayoutElement->SetPreferredHeight(size.y);
    FormUtility::SetImageFromAtlas(icon.Get(), iconId);
}

void HintPanel::FitTouch() {
    constexpr float finger = 50;
    auto* touched = GetSceneObject().GetComponentAbove<BoxCollider>();
    if (!touched) return;
    const Rect area = Rectangle().LocalRect();
    // Neither side goes below 50: a panel of 120 by 30 gets a box of 120 by 50. Its centre at y 25
    // puts the lower edge at 0.
    const Vector3 size(std::max(area.width, finger), std::max(area.height, finger), 0);
    touched->SetSize(size);
    touched->SetCenter({0, size.y / 2, 0}); // The building below takes its own taps.
}

} // namespace orvanta
