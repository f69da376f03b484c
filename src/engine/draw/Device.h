// The drawing device in so far as this folder shares it. OpenGL itself is called in .cpp files only.
#pragma once

#include "engine/draw/DrawSystem.h"

namespace orvanta {

class Device {
public:
    static void Start(SDL_Window* window);
    static void Stop();
    static void Lose();
    static void ShowOnWindow(uint32_t framebuffer, int32_t width, int32_t height);

    static bool IsOn();
    static uint32_t Life(); // another number after each loss: what was made in a former one is gone
    static const DeviceFacts& Facts();
};

// What something occupies on the device.
class DeviceMemory {
public:
    DeviceMemory() = default;
    DeviceMemory(const DeviceMemory&) = delete;
    DeviceMemory& operator=(const DeviceMemory&) = delete;
    ~DeviceMemory() { Set(0); }
    void Set(int64_t bytes) {
        // The bytes went with the former device.
        if (_life != Device::Life()) _bytes = 0;
        _life = Device::Life();
        Total += bytes - _bytes;
        _bytes = bytes;
    }
    static inline int64_t Total = 0;

private:
    int64_t _bytes = 0;
    uint32_t _life = 0;
};

} // namespace orvanta
