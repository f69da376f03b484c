#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"

namespace orvanta {

class Slider : public Selectable, public IPotentialDrag, public IDrag {
public:
    float MinValue() const { return _min; }
    void SetMinValue(float value);
    float MaxValue() const { return _max; }
    void SetMaxValue(float value);
    float Value() const { return _value; }
    void SetValue(float value);
    float NormalizedValue() const;
    void SetNormalizedValue(float value);
    void SetValueWithoutNotify(float value);
    WiredEvent<float> ValueChanged;
    void OnPotentialDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;

    Handle<RectTransform> Filled, Grip; // asset fields: what grows with the value, and what moves along
    void MakeDefaultParts() override;
    void EngineSwitched(bool on) override;

private:
    void Set(float value, bool notify);
    void Show();
    void Follow(PointerData* data);
    float _min = 0, _max = 1, _value = 0, _grabbedAt = 0; // the last: where on the grip the pointer holds it
};
BOOST_DESCRIBE_STRUCT(Slider, (Selectable),
                      (MinValue, SetMinValue, MaxValue, SetMaxValue, Filled, Grip, Value, SetValue, ValueChanged))

} // namespace orvanta
