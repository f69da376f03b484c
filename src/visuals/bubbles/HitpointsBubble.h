/*
 * Declares a bar whose images, texts and badge widget are listed as described fields and whose
 * state is set through UpdateProgress and the badge methods.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "sync/records/Badge.h"

namespace orvanta {

class Image;
class UIBadgeWidget;
class ZoText;

class HitpointsBubble : public Component { // a single bar; battles draw all theirs at once, in ProgressBblMgr
public:
    // HealthColor divides by the distances between these, so they must satisfy RED_PART <
    // YELLOW_PART < 1.
    static constexpr float YELLOW_PART = 0.5f, RED_PART = 0.1f, MAX_COLOR = 1;

    ~HitpointsBubble() override;
    void OnRemoved() override;

    Handle<Image> ProgressBack, ProgressSprite, ProgressSpriteGradient;
    Handle<SceneObject> HeroLevelGroup;
    Handle<ZoText> HeroLevelCounter;
    Handle<UIBadgeWidget> badgeWidget;

    void UpdateProgress(float part, bool is_unit, int32_t heroLevel, bool myHero, std::optional<Color> forceColor = {});
    void AddBadgeSubwidget(const Ref<Badge>& badge);
    // Only hides the widget; ResetBadge also lets go of the badge.
    void RemoveBadgeSubwidget();
    void ResetBadge();
    static Color HealthColor(float part); // from green over yellow to red

private:
    // When set, HeroLevelGroup and HeroLevelCounter are used at each update, and the counter must
    // then be there.
    bool _heroBubble = false;
    // Empty until the first UpdateProgress.
    std::optional<float> _progressSpriteInitialWidth;
    Ref<Badge> _badge;

    BOOST_DESCRIBE_CLASS(HitpointsBubble, (Component),
                         (ProgressBack, ProgressSprite, ProgressSpriteGradient, HeroLevelGroup, HeroLevelCounter,
                          badgeWidget),
                         (), (_heroBubble))
};

} // namespace orvanta
