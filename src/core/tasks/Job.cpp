/*
 * Carries a job's routine through the coroutine doWork, which a runner resumes frame by frame.
 * Pausing and killing only set flags, which doWork reads when it is resumed. When the routine ends
 * it goes on with the queued children, and last it raises jobComplete. doWork also keeps the job
 * alive and releases the routine and the children at its end. The variant in Core adds a name and
 * a choice of runner.
 */
#include "core/tasks/Job.h"

namespace orvanta {

Job::Job(Routine routine) : _routine(std::move(routine)) {}

Ref<Job> Job::make(Routine routine, bool shouldStart) {
    auto job = New<Job>(std::move(routine));
    job->debugLog(Format("Constructed. Should start: {0}", shouldStart));
    if (shouldStart) {
        job->start();
    }
    return job;
}

Routines* Job::Runner() const {
    return JobManager::isInstantinated() ? &JobManager::instance()->GetRoutines() : nullptr;
}

std::string Job::Name() const {
    return std::string(_routine.Name());
}

// Whoever keeps a job is often kept by its work. That goes as soon as nobody will step it any more.
struct Job::RoutineHold {
    Ref<Job> job;
    // Breaks the cycle of an owner that keeps the job whose routine keeps the owner. It also runs
    // when the coroutine is destroyed half way. The children are moved out first, so code run by
    // their destruction finds the queue empty.
    ~RoutineHold() {
        const auto children = std::exchange(job->_childJobQueue, {});
        job->_routine = {};
    }
};

void Job::start() {
    Routines* const runner = Runner();
    if (!runner) { // What loads while the program ends still starts jobs.
        // jobComplete isn't raised on this path, and running() stays false.
        const RoutineHold endsNow{this};
        return;
    }
    debugLog("Started");
    // Set before the runner starts, because the first step runs inside that call and its loop
    // tests _running.
    _started = _running = true;
    runner->Start(doWork(this));
}

Routine Job::startAsRoutine() {
    // The job is a parameter, not a capture: parameters are kept in the coroutine's frame, while
    // the closure is gone after this statement. The flags change when the returned routine is
    // first stepped, not here.
    return [](Ref<Job> self) -> Routine {
        self->debugLog("Started as routine");
        self->_started = self->_running = true;
        Routines* runner = self->Runner();
        co_yield Step::After(
            (runner != nullptr ? *runner : JobManager::instance()->GetRoutines()).Start(self->doWork(self)));
    }(this);
}

Routine Job::doWork(Ref<Job> self) {
    const RoutineHold hold{self};
    debugLog("Starting doing work");
    // A job paused before its start waits one step and may be killed meanwhile. OnWorkBegun is
    // then skipped, but OnWorkEnded and jobComplete still follow.
    if (_paused) {
        co_yield Step();
    }
    if (_running) {
        OnWorkBegun();
    }
    while (_running) {
        debugLog("Doing work");
        if (_paused) {
            debugLog("Yielding on pause");
            co_yield Step();
        } else if (_routine.MoveNext()) {
            debugLog("Yielding current result");
            co_yield _routine.Current();
        } else if (!_childJobQueue.empty()) {
            debugLog("Done self");
            debugLog("Starting child");
            // Nothing is yielded here, so the child's first step comes in the frame in which the
            // routine before it ended. Its own children and its jobComplete play no part.
            _routine = std::move(_childJobQueue.front()->_routine);
            _childJobQueue.pop_front();
        } else {
            debugLog("All done");
            _running = false;
        }
    }
    OnWorkEnded();
    debugLog("Job completed!");
    jobComplete(_jobWasKilled);
}

void Job::pause() {
    debugLog("Paused");
    _paused = true;
}

void Job::unpause() {
    debugLog("Unpaused");
    _paused = false;
}

void Job::kill() {
    debugLog("Killed");
    _jobWasKilled = true;
    _running = _paused = false;
}

void Job::killWithDebug() {
    if (_running) {
        zoLog::Debug(this, "Killing still running job: " + Name());
    }
    kill();
}

void Job::debugCheckRunning(const Ref<Job>& job, std::string_view name) {
    if (JobHelper::is_running(job)) {
        zoLog::Warn("JobManager -> debugCheckRunning", Format("Job {0} still running!", name));
    }
}

Ref<Job> Job::createAndAddChildJob(Routine routine) {
    auto child = make(std::move(routine), false);
    addChildJob(child);
    return child;
}

void Job::addChildJob(Ref<Job> child) {
    debugLog("Adding child job");
    _childJobQueue.push_back(std::move(child));
}

// Works while the child waits in the queue; once its routine has been taken over, there is nothing
// to find.
void Job::removeChildJob(const Ref<Job>& child) {
    std::erase(_childJobQueue, child);
}

std::string Job::ToString() const {
    return Format("[Job: running={0}, paused={1}, name={2}]", _running, _paused, Name());
}

void Job::debugLog(std::string_view message) const {
    if (DebugLogAllActions) {
        zoLog::Debug(this, Format("[{0}] {1}", Name(), message));
    }
}

void JobHelper::kill_job(const Ref<Job>& job) {
    // A finished job is left alone, so killed() keeps telling how it ended.
    if (is_running(job)) {
        job->kill();
    }
}

void JobHelper::pause_job(const Ref<Job>& job) {
    if (job) {
        job->pause();
    }
}

void JobHelper::resume_job(const Ref<Job>& job) {
    if (job) {
        job->unpause();
    }
}

namespace Core {

static std::unordered_map<std::string, int32_t> liveJobs;
static int32_t jobId = 0;

Job::Job(Routine routine, std::string name) : orvanta::Job(std::move(routine)), _name(std::move(name)) {
    ++jobId;
    if (_name.empty()) {
        // The base class is named because the override would return the empty _name. If the first
        // job has no name and its routine is called Load, it becomes job_1_Load.
        _name = Format("job_{0}_{1}", jobId, orvanta::Job::Name());
    }
}

Ref<Job> Job::make(Routine routine, std::string name, bool shouldStart) {
    auto job = New<Job>(std::move(routine), std::move(name));
    // The job starts before the caller can set JobManager. To use another runner, pass false, set
    // it and then call start.
    if (shouldStart) {
        job->start();
    }
    return job;
}

int32_t Job::LiveJobs(const std::string& name) {
    // Indexing instead would add an entry for a name that is merely asked about.
    const auto found = liveJobs.find(name);
    return found != liveJobs.end() ? found->second : 0;
}

Routines* Job::Runner() const {
    return JobManager ? &JobManager->GetRoutines() : orvanta::Job::Runner();
}

void Job::OnWorkBegun() {
    ++liveJobs[_name];
}

void Job::OnWorkEnded() {
    liveJobs.erase(_name);
}

} // namespace Core
} // namespace orvanta
