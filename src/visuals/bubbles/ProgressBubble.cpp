/*
 * Drives a bar, its time text and the picture of what is in progress, which is either a badge or
 * an icon. The two exclude each other: showing a badge switches the icon off, and setting an icon
 * hides the badge. An update sets the badge first, then the bar and its text.
 */
#include "visuals/bubbles/ProgressBubble.h"

#include "config/ConfigConstants.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/forms/FormUtility.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubbleParts.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

static const Registered<ProgressBubble> registered;

ProgressBubble::~ProgressBubble() = default;

void ProgressBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

void ProgressBubble::UpdateProgress(float part, int32_t time_left, const Ref<orvanta::Badge>& badge,
                                    std::string_view progressText) {
    // The width is measured once, while the bar still has its full length. Measured on each update
    // it would shrink twice: 200 at a part of 0.5 gives 100, and the next update would start from
    // 100 and give 50.
    if (!progress_sprite_initial_width) progress_sprite_initial_width = BarWidth(*ProgressSprite);
    ShowBadge(badge);
    ShowPart(ProgressSprite, true);
    SetBarWidth(*ProgressSprite, *progress_sprite_initial_width * part);
    ProgressTime->SetText(progressText.empty() ? GetFormattedTime(time_left) : std::string(progressText));
}

void ProgressBubble::ShowBadge(const Ref<orvanta::Badge>& badge) {
    ShowPart(Badge, bool(badge));
    // Without a badge the group stays visible as long as the icon is switched on.
    ShowPart(IconGroup, badge || Icon->GetSceneObject().ActiveSelf());
    if (!badge) return;
    // This hides the line below the bar too, so with a badge UpdateTimer has to be called after
    // UpdateProgress for that line to show.
    SwitchOffIcon();
    // An equal badge is not set up again, which keeps frequent updates cheap. The last one is
    // remembered even while no badge is shown.
    if (badge->Equals(_lastBadge.get())) return;
    _lastBadge = badge;
    Badge->InitWithBadge(badge);
    Badge->SetScale(ConfigConstants::badge_progress_scale);
}

void ProgressBubble::SetupIcon(std::string_view iconId) {
    ShowPart(Badge, false);
    const bool found = FormUtility::SetImageFromAtlas(Icon.Get(), iconId);
    ShowPart(Icon, found);
    ShowPart(IconGroup, found);
}

void ProgressBubble::SwitchOffIcon() {
    ShowPart(Icon, false);
    ShowPart(ProgressTimeBottom, false);
}

void ProgressBubble::SwitchOffAllIcons() {
    SwitchOffIcon();
    ShowPart(IconGroup, false);
    ShowPart(Badge, false);
}

void ProgressBubble::UpdateTimer(int32_t seconds) {
    ShowPart(ProgressTimeBottom, seconds > 0);
    ProgressTimeBottom->SetText(
        FormatOrAsIs(GlobalConstants::BubblesStrings::TotalTimeFormat,
                     FormUtility::FormatSeconds(seconds, /*returnThree=*/false, /*shortTimeNames=*/true)));
}

std::string ProgressBubble::GetFormattedTime(int32_t time_left) {
    return FormUtility::FormatSecondsTwoMaxNoZeros(time_left, /*fullName=*/false, /*includeSeconds=*/true);
}

} // namespace orvanta
