/*
 * Gives callers one call that corrects the orientation; the class holds no state.
 */
#pragma once

namespace orvanta {

class OrientationManager {
public:
    void FixOrientationIfNeeded();
};

} // namespace orvanta
