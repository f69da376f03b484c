#pragma once
// For tests of this folder and of world/: frames in the order of the application, on a clock moved by hand.
#include "engine/base/Frame.h"
#include "engine/base/Time.h"
#include "engine/motion/MotionSteps.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

class FrameOfTest {
public:
    ~FrameOfTest() { End(); }
    void End() { // a fixture with callbacks of its own calls it while it still lives
        Time::SetScale(1);
        Lifecycle::EndAll();
        MotionSteps::AfterUpdates(); // what lost its target ends
        Lifecycle::ForgetScenes();
    }
    void Run(float seconds, int32_t frames = 1) { // each of this length
        for (int32_t i = 0; i < frames; ++i) {
            Clock.Move(seconds);
            Time::Advance();
            MotionSteps::BeforeUpdates();
            Lifecycle::RunFrames();
            MotionSteps::AfterUpdates();
            Frame::Run(FramePhase::Update);
            MotionSteps::AfterTasks();
            Lifecycle::RunLateFrames();
            MotionSteps::AfterLateUpdates();
            Lifecycle::EndDestroyed();
        }
    }
    ManualTime Clock;
};

} // namespace orvanta
