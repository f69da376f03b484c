#pragma once

#include "practice/PracticeFeature.h"
#include "practice/battles/RaidArchive.h"

namespace orvanta {

struct PracticeExchange;
struct SystemRequestReplayCheckDataOptions;

// Has the raids that wait fought again, by this program as `orvanta --checker`. That is a client like any other: each
// world that it asks for is a replay, and its next request tells how that went. It ends when it gets none.
class RaidChecker {
public:
    RaidChecker(const PracticeFeature::Server& server, RaidArchive& archive);
    ~RaidChecker();
    RaidChecker(const RaidChecker&) = delete;

    void Order(const Raid& raid) { _archive.Waiting().Add(raid.Id); }
    const std::string& LastSpeed() const { return _lastSpeed; } // the length and the cost of the last check

private:
    double ProcessorSeconds() const;
    Task<> Supervise(CancellationToken life);
    void Spawn();
    void Stop();
    void Serve(PracticeExchange& exchange);
    void TakeFinding(const SystemRequestReplayCheckDataOptions& finding);
    void Judge(Raid& raid, const Ref<Dictionary>& fought);

    PracticeGame& _game;
    RaidArchive& _archive;
    const std::string _uid; // Nobody can guess it, so nobody else gets to judge.
    std::string _lastSpeed;
    double _secondsAtHandOut = 0; // what the checker had used of the processor by then
    int _life[2];                 // The checker ends when this pipe does.
    int32_t _process = 0;
    int32_t _failures = 0;  // processes that ended without a finding on the first raid
    bool _hasFailed = true; // The present process has not been sent home yet.
    double _heardAt = 0;    // real seconds
};

} // namespace orvanta
