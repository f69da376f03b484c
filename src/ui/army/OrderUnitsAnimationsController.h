#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class AnimationIconController;
class Image;

// Flies the icon of an ordered unit from its button into its slot of the queue. It keeps the icons that it has made.
class OrderUnitsAnimationsController : public Component {
public:
    ~OrderUnitsAnimationsController() override;
    std::vector<Handle<AnimationIconController>> Icons; // The first is the template of further ones.

    void StartAnimation(Image* from, Image* to, int32_t classId, int32_t countInQueue);
    bool KillAnimatingObject(int32_t classId); // false when no icon of that class flies

private:
    AnimationIconController& TakeIcon();

    std::map<int32_t, Handle<AnimationIconController>> _runningAnimationItems; // the latest of each class
    BOOST_DESCRIBE_CLASS(OrderUnitsAnimationsController, (Component), (Icons), (), ())
};

} // namespace orvanta
