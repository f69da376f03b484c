#pragma once

namespace orvanta {

class NativeBridge;

class AndroidPlatform {
public:
    explicit AndroidPlatform(NativeBridge& bridge) : _bridge(bridge) {}
    void MoveToBackground(); // The game goes on there. Other players have no such place, and nothing happens.

private:
    NativeBridge& _bridge;
};

} // namespace orvanta
