#pragma once

namespace orvanta {

class AndroidPlatform {
public:
    void MoveToBackground(); // the game goes on there
};

} // namespace orvanta
