#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

class ResourceBubble : public Component, public ISelectableSceneObject { // a tap on it collects
public:
    using ResourceTouchDelegate = Callback<void()>;

    ~ResourceBubble() override;
    bool OnHit() override;

    ResourceTouchDelegate OnResourceTouchCallback;
    AnimationCurve BubbleDisappearCurve; // its height over the seconds of leaving without an effect
    std::string CollectFXName;
    float CollectFXTimelenght = 0; // seconds

    BOOST_DESCRIBE_CLASS(ResourceBubble, (Component), (BubbleDisappearCurve, CollectFXName, CollectFXTimelenght), (),
                         ())
};

} // namespace orvanta
