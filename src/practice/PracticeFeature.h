#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class PracticeGame;
class PracticeHub;
class WebServer;

// The server's side of one feature. Its constructor says which commands, calls and routes it answers; the README of
// this folder shows how. It is made when the rules are loaded, and lives as long as the server.
class PracticeFeature {
public:
    struct Server {
        PracticeGame& Game;
        PracticeHub& Hub;
        WebServer& Web;
        CancellationToken Life; // cancelled before the features end
    };
    template <class Feature> struct Registered {
        Registered() {
            Makers().push_back([](const Server& server) -> std::unique_ptr<PracticeFeature> {
                return std::make_unique<Feature>(server);
            });
        }
    };

    virtual ~PracticeFeature();
    static std::vector<std::unique_ptr<PracticeFeature>> MakeAll(const Server& server);

private:
    using Maker = std::unique_ptr<PracticeFeature> (*)(const Server& server);
    static std::vector<Maker>& Makers();
};

} // namespace orvanta
