/*
 * Declares the hint together with the curves for its disappearance. The curves are data for
 * whoever animates the hint; the methods here do not read them.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CanvasGroup;
class UIIconValueCostCounter;

// Declared with their underlying type, the enums can be passed by value without their headers. The
// type has to match the one in the definition.
enum class CrystalType : int32_t;
enum class ResourceType : int32_t;

class ResourceHintBubble : public Component { // an amount that floats up and fades
public:
    ~ResourceHintBubble() override;
    void OnRemoved() override;

    Handle<UIIconValueCostCounter> Counter;
    AnimationCurve ScaleDisappearCurve, AlphaDisappearCurve;
    Handle<orvanta::CanvasGroup> CanvasGroup;
    Vector3 DefaultScale{0.02f, 0.02f, 0.02f};

    void UpdateHint(std::string_view text, ResourceType iconType);
    void UpdateHint(std::string_view text, CrystalType iconType);
    void SetOpacity(float value);

    BOOST_DESCRIBE_CLASS(ResourceHintBubble, (Component),
                         (Counter, ScaleDisappearCurve, AlphaDisappearCurve, CanvasGroup, DefaultScale), (), ())
};

} // namespace orvanta
