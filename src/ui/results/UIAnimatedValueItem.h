#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/results/AnimatedValueData.h"

namespace orvanta {

class ZoText;

class UIAnimatedValueItem : public Component { // It shows a bonus with its sign, and counts to a new one.
public:
    using Data = AnimatedValueData;
    Handle<ZoText> counter;
    std::optional<Data> CurrentData;

    void Refresh(const std::optional<Data>& data, bool oppositeColor); // With the opposite colour, less is better.
    void OnRemoved() override;
    static std::string GetTextValue(const Data& data, float value, bool oppositeColor);
    static float GetDigitsAnimationDuration(const Data& data, float fromValue, float toValue);

private:
    Ref<Tween> _tweener;
    BOOST_DESCRIBE_CLASS(UIAnimatedValueItem, (Component), (counter), (), ())
};

} // namespace orvanta
