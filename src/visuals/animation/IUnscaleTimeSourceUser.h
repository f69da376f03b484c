#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Is a component whose motion can go on while the game stands still.
class IUnscaleTimeSourceUser {
public:
    virtual ~IUnscaleTimeSourceUser() = default;
    virtual bool UseUnscaleTimeSource() const = 0;
    virtual void SetUseUnscaleTimeSource(bool value) = 0;
};

// Has that switch as a field.
class UnscalableComponent : public Component, public IUnscaleTimeSourceUser {
public:
    ~UnscalableComponent() override;
    bool UseUnscaleTimeSource() const override { return _useUnscaleTimeSource; }
    void SetUseUnscaleTimeSource(bool value) override { _useUnscaleTimeSource = value; }

private:
    bool _useUnscaleTimeSource = false;

    BOOST_DESCRIBE_CLASS(UnscalableComponent, (Component), (UseUnscaleTimeSource, SetUseUnscaleTimeSource), (), ())
};

} // namespace orvanta
