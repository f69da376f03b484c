#pragma once
// For tests of this folder and of world/: frames in the order of the application, on a clock moved by hand.
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/MotionSteps.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

class FrameOfTest {
public:
    ~FrameOfTest() { End(); }
    void End() { // a fixture with callbacks of its own calls it while it still lives
        Time::SetScale(1);
        Lifecycle::EndAll();
        for (const Handle<Object>& asset : std::exchange(_assets, {})) DestroyObject(asset);
        Lifecycle::EndDestroyed();
        // What lost its target ends.
        MotionSteps::AfterUpdates();
        Lifecycle::ForgetScenes();
    }
    template <class T> T& Own(T& asset) { // made by the test, and gone with it
        _assets.push_back(&asset);
        return asset;
    }
    template <class T> T& Make() { return Own(NewObject<T>()); }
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

private:
    std::vector<Handle<Object>> _assets;
};

} // namespace orvanta
