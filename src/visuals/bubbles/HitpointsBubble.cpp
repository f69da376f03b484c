/*
 * Draws one bar by setting the width and colour of an image. UpdateProgress picks the plain or the
 * gradient image, and both are scaled from one remembered full width. The badge methods work on
 * their own and leave the bar alone.
 */
#include "visuals/bubbles/HitpointsBubble.h"

#include "config/Icons.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubbleParts.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

static const Registered<HitpointsBubble> registered;

HitpointsBubble::~HitpointsBubble() = default;

void HitpointsBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

// At 0.75 red is 1 - 0.25 / 0.5 = 0.5 with full green; at 0.3 green is 0.2 / 0.4 = 0.5 with full
// red. From 0.1 down it stays pure red.
Color HitpointsBubble::HealthColor(float part) {
    if (part > YELLOW_PART) return {MAX_COLOR - (part - YELLOW_PART) / (1 - YELLOW_PART), MAX_COLOR, 0, 1};
    return {MAX_COLOR, std::max(0.0f, (part - RED_PART) / (YELLOW_PART - RED_PART)), 0, 1};
}

void HitpointsBubble::UpdateProgress(float part, bool is_unit, int32_t heroLevel, bool myHero,
                                     std::optional<Color> forceColor) {
    // Must be read before the first SetBarWidth: scaling a bar that is already scaled would turn
    // 0.5, given twice, into a quarter.
    if (!_progressSpriteInitialWidth) _progressSpriteInitialWidth = BarWidth(*ProgressSprite);
    const bool hero = heroLevel > 0;
    ShowPart(ProgressSprite, !hero);
    ShowPart(ProgressSpriteGradient, hero);
    if (_heroBubble) {
        ShowPart(HeroLevelGroup, hero);
        HeroLevelCounter->SetText(std::to_string(heroLevel));
    }
    using Colors = GlobalConstants::HitpointsBubbleColors;
    const Color ofHero = myHero ? Colors::MyHeroSpriteColor : Colors::NotMyHeroSpriteColor;
    Image& bar = hero ? *ProgressSpriteGradient : *ProgressSprite;
    // A forced colour wins over the hero's, that over the health colour of a unit, and other
    // objects get a fixed one.
    bar.SetColor(forceColor.value_or(hero ? ofHero : is_unit ? HealthColor(part) : Colors::ObjectsSpriteColor));
    SetBarWidth(bar, *_progressSpriteInitialWidth * part);
}

void HitpointsBubble::AddBadgeSubwidget(const Ref<Badge>& badge) {
    _badge = badge;
    ShowPart(badgeWidget, true);
    if (badgeWidget) badgeWidget->InitWithBadge(badge);
}

void HitpointsBubble::RemoveBadgeSubwidget() {
    ShowPart(badgeWidget, false);
}

void HitpointsBubble::ResetBadge() {
    RemoveBadgeSubwidget();
    _badge = nullptr;
}

} // namespace orvanta
