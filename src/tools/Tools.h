#pragma once

namespace orvanta {

class Tools { // the root of the tool chain
public:
    void ResetHierarchy(); // nothing to restore
};

} // namespace orvanta
