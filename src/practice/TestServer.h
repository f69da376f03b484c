/*
 * Runs a practice server for the length of one test, on a folder that is deleted together with the
 * object. The server sits in an optional, so it can be torn down, have its players.json edited on
 * disk, and be built anew on the result; that is how a test moves the clock or changes a player.
 * Each start is awaited through the LiveFrames given to the constructor, which must outlive the
 * object.
 */
#pragma once

#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Application.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/KeptJson.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"
#include "practice/TestPlayer.h"

namespace orvanta::practice {

// A save of the battle that this scan has begun: nothing stands any more.
inline Ref<Dictionary> SaveOfVictory(const Dictionary& scan) {
    const auto damage = New<Dictionary>();
    for (const auto& [id, object] : *FindPath(&scan, {"opponent", "map"})->AsDictionary()) {
        const Dictionary* item =
            StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode((*object.AsDictionary())["code"].ToInt());
        // An object whose code has no config item gets no entry at all, not a damage of zero.
        if (item) damage->Set(id, (*item)["Hitpoints"]);
    }
    const Dictionary& system = *scan["system"].AsDictionary();
    return rules::Record({{"opponent_uid", system["opponent_uid"]},
                          {"opponent_world_id", system["opponent_world_id"]},
                          {"battle_started_at", DateTime::UtcNow().UnixSeconds() * 1000},
                          {"damage_done", damage},
                          {"deployed_units", New<Dictionary>()}});
}

// A practice server for one test, with a folder of its own.
class TestServer {
public:
    TestServer(LiveFrames& frames, std::string situation) : _frames(frames), _situation(std::move(situation)) {
        Start();
    }
    ~TestServer() {
        // The server goes first; otherwise it would still be running on the folder while that is
        // being removed.
        _server.reset();
        std::filesystem::remove_all(_folder);
    }

    const std::string& Folder() const { return _folder; }

    // It finds what it has saved changed.
    void Restart(const std::function<void(Dictionary& saved)>& change) {
        // The order matters: the server is gone before the file is read, and the next one is built
        // after the file is written, so none runs during the edit.
        _server.reset();
        const Ref<Dictionary> saved = KeptJson::Read(_folder + "/players.json");
        change(*saved);
        KeptJson::Write(_folder + "/players.json", Json::Write(saved));
        Start();
    }

    // The game lies closed for so long. No raiders come: they would need a program that fights for them.
    void Rest(int64_t seconds) {
        Restart([&](Dictionary& saved) {
            for (const auto& [uid, player] : *saved["Players"].AsDictionary())
                FindPath(player.AsDictionary(), {"World", "user", "other"})
                    ->AsDictionary()
                    ->Set("shield", 2'000'000'000);
            const auto peaceful = New<List>();
            for (const Value& one : *saved["Agenda"].AsList())
                if ((*one.AsDictionary())["Name"].ToText() != "raid") peaceful->Add(one);
            saved.Set("Agenda", peaceful);
            Dictionary& clock = *saved["Clock"].AsDictionary();
            // The clock counts milliseconds: Rest(60) moves it on by 60000.
            clock.Set("Time", clock["Time"].ToLong() + seconds * 1000);
        });
    }

private:
    void Start() {
        _server.emplace(_settings, _folder, Application::StreamingFolder(), _situation, /*servesJourneys=*/false);
        _frames.Await(_server->Start());
    }

    LiveFrames& _frames;
    const std::string _situation;
    // Members are initialised in the order of their declaration, and _settings reads _folder, so
    // this has to stay above it. Nothing in the path tells two servers of one process apart, so
    // they have to live one after another.
    const std::string _folder = Application::DataFolder() + "/server" + std::to_string(getpid());
    PracticeSettings _settings{_folder + "/settings.json"};
    std::optional<PracticeServer> _server;
};

} // namespace orvanta::practice
