#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Image;

class AbstractFocusItemProcessor : public Component { // hears how far a focusable entry is from the middle
public:
    ~AbstractFocusItemProcessor() override;
    virtual void OnFocusItemDistanceChanged(float distance) = 0;
    virtual void ResetProcessor() = 0;

private:
    BOOST_DESCRIBE_CLASS(AbstractFocusItemProcessor, (Component), (), (), ())
};

class FocusItemAlpha : public AbstractFocusItemProcessor { // fades images while such an entry stands in the middle
public:
    ~FocusItemAlpha() override;
    void OnFocusItemDistanceChanged(float distance) override;
    void ResetProcessor() override { Show(alphaMax); }

private:
    void Show(float alpha);
    float alphaMin = 0, alphaMax = 0, alphaDistance = 0;
    std::vector<Handle<Image>> targets;
    BOOST_DESCRIBE_CLASS(FocusItemAlpha, (AbstractFocusItemProcessor), (), (),
                         (alphaMin, alphaMax, alphaDistance, targets))
};

} // namespace orvanta
