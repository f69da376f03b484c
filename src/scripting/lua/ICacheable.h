#pragma once

namespace orvanta {

// A computed configuration is kept for such an object.
class ICacheable {
public:
    virtual ~ICacheable();
    virtual int32_t GetCode() const = 0;
    virtual int32_t GetMapId() const = 0;
};

} // namespace orvanta
