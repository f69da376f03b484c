#pragma once

#include "practice/PracticeCatalogue.h"
#include "practice/PracticeFaults.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"

namespace orvanta {

class PracticeSettings;

// The sockets of the practice server: downloads over HTTP, sign-in and hub over gRPC. On loopback alone.
class PracticeServer {
public:
    PracticeServer(PracticeSettings& settings, const std::string& dataFolder, const std::string& contentFolder,
                   const std::string& situation, bool servesJourneys);
    ~PracticeServer();

    Task<> Start();   // ends when players may come; who comes earlier waits at the door
    Task<> Prepare(); // what the first player will ask for

private:
    Task<WebAnswer> AnswerUnknown(WebQuestion question);
    Task<WebAnswer> Download(WebQuestion question);
    Task<WebAnswer> DownloadAsset(WebQuestion question);
    Task<WebAnswer> TakeStatistics(WebQuestion question);
    Task<WebAnswer> SetFaults(WebQuestion question);
    Task<WebAnswer> SetPopups(WebQuestion question);
    Task<WebAnswer> MoveClock(WebQuestion question); // a test lets time pass
    Task<WebAnswer> Chat(WebQuestion question);
    Task<WebAnswer> CutLines(WebQuestion question); // of all players, who may come back at once
    Task<Bytes> SignIn(Bytes request);
    Task<> Connect(DuplexCall call);
    Task<> Live(CancellationToken life);

    std::shared_ptr<PracticeFaults> _faults = std::make_shared<PracticeFaults>();
    std::unique_ptr<WebServer> _web;
    std::unique_ptr<RpcServer> _calls;
    std::function<std::unique_ptr<PracticeGame>()> _makeGame;
    std::unique_ptr<PracticeGame> _game;
    Ref<PracticeHub> _hub;
    std::vector<std::unique_ptr<PracticeFeature>> _features;
    PracticeCatalogue _catalogue;
    bool _isOpen = false;
    const bool _servesJourneys;
    std::map<std::string, std::string, std::less<>> _tokens; // token to uid
    CancellationSource _life = CancellationSource::Create();
};

} // namespace orvanta
