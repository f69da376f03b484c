#pragma once

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/MotionSteps.h"
#include "engine/scene/Fields.h"
#include "engine/scene/FrameOrder.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

// Keeps what the engine logs, so that a test can ask for it.
class LogKeeper : public LogHandler {
public:
    LogKeeper() : _former(Log::Handler()) { Log::SetHandler(*this); }
    ~LogKeeper() override { Log::SetHandler(_former); }
    void Message(LogKind kind, const RefCounted*, std::string_view format, std::span<const FormatArg> args) override {
        if (kind != LogKind::Log) Lines.push_back(FormatList(format, args));
    }
    void Exception(const std::exception_ptr& error, const RefCounted*) override { Lines.push_back(ErrorText(error)); }
    std::vector<std::string> Lines;

private:
    LogHandler& _former;
};

// An empty world before and after each test, and frames by hand.
class SceneTest : public testing::Test {
protected:
    void TearDown() override { // while the members that the objects tell still exist
        Lifecycle::EndAll();
        Lifecycle::ForgetScenes();
    }
    void Frame(float seconds = 0.1f, bool isDrawing = false) {
        time.Move(seconds);
        Time::Advance();
        FrameOrder::Play(isDrawing, [](FrameOrder::Part part) { part(); });
    }
    ManualTime time;
    LogKeeper log;
};

} // namespace orvanta
