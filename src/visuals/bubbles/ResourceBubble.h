#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

class ResourceBubble : public Component, public ISelectableSceneObject {
public:
    using ResourceTouchDelegate = Callback<void()>;

    ~ResourceBubble() override;
    bool OnHit() override;

    ResourceTouchDelegate OnResourceTouchCallback;
    // Gives its height over the seconds of leaving without an effect.
    AnimationCurve BubbleDisappearCurve;
    std::string CollectFXName;
    // Counts seconds.
    float CollectFXTimelenght = 0;

    BOOST_DESCRIBE_CLASS(ResourceBubble, (Component), (BubbleDisappearCurve, CollectFXName, CollectFXTimelenght), (),
                         ())
};

} // namespace orvanta
