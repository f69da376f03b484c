#pragma once

namespace orvanta {

// The order in which the parts of the engine take their turns in a frame. The application and the tests play the same.
class FrameOrder {
public:
    using Part = void (*)();
    // Every part that may fail goes through `run`.
    static void Play(bool isDrawing, void (*run)(Part part));
};

} // namespace orvanta
