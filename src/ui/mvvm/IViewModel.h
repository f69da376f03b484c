#pragma once

namespace orvanta {

// Is what bindings read from. Only counted objects implement it.
class IViewModel {
public:
    virtual ~IViewModel();
    // It fills the properties from the model.
    virtual void UpdateStaticData() = 0;
};

} // namespace orvanta
