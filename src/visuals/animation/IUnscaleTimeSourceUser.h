#pragma once

namespace orvanta {

class IUnscaleTimeSourceUser { // a component whose motion can go on while the game stands still
public:
    virtual ~IUnscaleTimeSourceUser() = default;
    virtual bool UseUnscaleTimeSource() const = 0;
    virtual void SetUseUnscaleTimeSource(bool value) = 0;
};

} // namespace orvanta
