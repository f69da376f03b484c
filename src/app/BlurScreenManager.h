#pragma once

namespace orvanta {

class BlurScreenManager {
public:
    bool IsBlurScreenOrPreloaderNotActive() const; // and has been so for a while
};

} // namespace orvanta
