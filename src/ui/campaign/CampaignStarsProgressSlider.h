#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CounterSpriteAnimation;
class Image;
class StarFlightController;
class ZoText;

class CampaignStarsProgressSlider : public Component { // It counts the campaign's stars; new ones fly in from the map.
public:
    ~CampaignStarsProgressSlider() override;
    void OnDisable() override { StopAnimations(); }

    Handle<ZoText> ProgressCounter;
    Handle<Image> ProgressScale, StarIcon;
    Handle<StarFlightController> StarGroup; // the stars' template and their target
    Handle<CounterSpriteAnimation> TargetInAnimation;
    // These name methods of the objects above: one hears of a star's arrival, the other of the end of its pulse.
    std::string BonusStarFlightAnimationCompletedMessageName, BonusStarTargetInAnimationCompletedMessageName;

    void SetProgressCounterValue(int32_t currentStarsCount, int32_t maxStarsCount);
    void StartFlightAnimation();
    void StopAnimations();

private:
    void OnArrived(StarFlightController& star);
    void OnPulseEnded(CounterSpriteAnimation&, bool);
    void StopPulse();
    void Tell(const std::string& method);

    std::optional<float> _initialProgressScaleWidth;
    std::vector<Handle<StarFlightController>> _starsList;
    BOOST_DESCRIBE_CLASS(CampaignStarsProgressSlider, (Component),
                         (ProgressCounter, ProgressScale, StarIcon, StarGroup, TargetInAnimation,
                          BonusStarFlightAnimationCompletedMessageName, BonusStarTargetInAnimationCompletedMessageName),
                         (), ())
};

} // namespace orvanta
