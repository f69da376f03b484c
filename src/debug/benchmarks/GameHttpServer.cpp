/*
 * Answers HTTP requests on the loopback address with a small JSON text, built anew for each
 * request from the model's replay state and the battle count.
 */
#include "debug/benchmarks/GameHttpServer.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "model/world/LibModel.h"

namespace orvanta {

GameHttpServer::GameHttpServer(LibModel& libModel, std::string_view httpServerPort)
    : _libModel(libModel)
    , _server(std::make_unique<WebServer>("127.0.0.1:" + std::string(httpServerPort))) {
    _server->On("/", [this](WebQuestion) { return Answer(); });
    zoLog::Info(this, "Started");
}

Task<WebAnswer> GameHttpServer::Answer() const {
    const auto state = New<Dictionary>();
    // The ident is given only while HasReplay is set; one left over after that reads as empty.
    state->Set("replay", _libModel.HasReplay ? _libModel.ReplayIdent : "");
    state->Set("battles", _battles);
    const std::string text = Json::Write(state);
    co_return WebAnswer{.Headers = {{"Content-Type", "application/json"}}, .Body = Bytes(text.begin(), text.end())};
}

} // namespace orvanta
