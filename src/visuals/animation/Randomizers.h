/*
 * Declares two components that vary a transform at random and a plain counter that fires after a
 * random number of steps. The components act on enabling only if RandomizeOnEnable is set;
 * otherwise their methods must be called.
 */
#pragma once

#include "core/values/Int2.h"
#include "engine/base/Container.h"
#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// So that no two uses of an effect look alike.

class RandomizeRotation : public Component {
public:
    enum class AXIS_TYPE : int32_t { X = 0, Y, Z, RANDOM };
    BOOST_DESCRIBE_NESTED_ENUM(AXIS_TYPE, X, Y, Z, RANDOM)

    ~RandomizeRotation() override;
    void OnEnable() override;

    AXIS_TYPE Type = AXIS_TYPE::Z;
    Handle<Transform> tr; // none: its own
    bool RandomizeOnEnable = false;
    // The lower bound is x and the upper is y.
    Vector2 range{-180, 180}; // degrees

    void Rotate();
    static Vector3 GetRotationAxis(AXIS_TYPE type);

    BOOST_DESCRIBE_CLASS(RandomizeRotation, (Component), (Type, tr, RandomizeOnEnable, range), (), ())
};

class RandomizeScale : public Component { // its three ways of scaling multiply
public:
    ~RandomizeScale() override;
    void OnCreate() override;
    void OnEnable() override;

    Handle<Transform> tr; // none: its own
    // Without RelativeToInitialScale the product starts from 1, 1, 1 and replaces the object's own
    // scale.
    bool RandomizeOnEnable = false, RelativeToInitialScale = true;
    // With all three off, Scale sets the start scale again.
    bool ScaleUniform = false, ScaleBetweenTwoVectors = false, ScaleEachAxisSeparately = false;
    Vector2 UniformScaleMinMax{1, 1};
    Vector3 Scale3DMin{1, 1, 1}, Scale3DMax{1, 1, 1}, ScaleEachAxisMin{1, 1, 1}, ScaleEachAxisMax{1, 1, 1};

    void Scale();

private:
    Vector3 m_initialScale{1, 1, 1};

    BOOST_DESCRIBE_CLASS(RandomizeScale, (Component),
                         (tr, RandomizeOnEnable, RelativeToInitialScale, ScaleUniform, ScaleBetweenTwoVectors,
                          ScaleEachAxisSeparately, UniformScaleMinMax, Scale3DMin, Scale3DMax, ScaleEachAxisMin,
                          ScaleEachAxisMax),
                         (), ())
};

class RandomizedTriggerCounter { // for what shall happen only every few attacks
public:
    // The constructor already calls rangeProvider, so whatever it reads must be ready by then.
    RandomizedTriggerCounter(Callback<Int2()> rangeProvider, Callback<void()> onTrigger); // least and most steps

    void Reset();
    // Returns true on the step that ends the count and draws a new one, without calling the
    // callback.
    bool Step();
    void StepAndTriggerIfReady();

private:
    Callback<Int2()> _rangeProvider;
    Callback<void()> _onTrigger;
    // Steps left, including the one that triggers.
    int32_t _counter = 0;
};

} // namespace orvanta
