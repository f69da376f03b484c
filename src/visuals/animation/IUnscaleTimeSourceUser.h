#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class IUnscaleTimeSourceUser { // a component whose motion can go on while the game stands still
public:
    virtual ~IUnscaleTimeSourceUser() = default;
    virtual bool UseUnscaleTimeSource() const = 0;
    virtual void SetUseUnscaleTimeSource(bool value) = 0;
};

class UnscalableComponent : public Component, public IUnscaleTimeSourceUser { // has that switch as a field
public:
    ~UnscalableComponent() override;
    bool UseUnscaleTimeSource() const override { return _useUnscaleTimeSource; }
    void SetUseUnscaleTimeSource(bool value) override { _useUnscaleTimeSource = value; }

private:
    bool _useUnscaleTimeSource = false;

    BOOST_DESCRIBE_CLASS(UnscalableComponent, (Component), (UseUnscaleTimeSource, SetUseUnscaleTimeSource), (), ())
};

} // namespace orvanta
