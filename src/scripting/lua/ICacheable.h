#pragma once

namespace orvanta {

class ICacheable { // what a computed configuration is kept for
public:
    virtual ~ICacheable();
    virtual int32_t GetCode() const = 0;
    virtual int32_t GetMapId() const = 0;
};

} // namespace orvanta
