#pragma once

#include "engine/scene/Application.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"
#include "practice/TestPlayer.h"

namespace orvanta::practice {

// A practice server for one test, with a folder of its own.
class TestServer {
public:
    TestServer(LiveFrames& frames, const std::string& situation) {
        _server.emplace(_settings, _folder, Application::StreamingFolder(), situation, /*servesJourneys=*/false);
        frames.Await(_server->Start());
    }
    ~TestServer() {
        _server.reset();
        std::filesystem::remove_all(_folder);
    }

private:
    const std::string _folder = Application::DataFolder() + "/server" + std::to_string(getpid());
    PracticeSettings _settings{_folder + "/settings.json"};
    std::optional<PracticeServer> _server;
};

} // namespace orvanta::practice
