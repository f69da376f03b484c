#pragma once

namespace orvanta {

class IViewModel { // what bindings read from; counted objects alone implement it
public:
    virtual ~IViewModel();
    virtual void UpdateStaticData() = 0; // fills its properties from its model
};

} // namespace orvanta
