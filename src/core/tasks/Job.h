#pragma once

#include "core/services/MonoSingleton.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {

// Steps all jobs. The start-up creates it; until then jobs do not start.
class JobManager : public MonoSingleton<JobManager> {};

// Work over several frames: a routine that can be paused, killed and followed by others.
class Job : public RefCounted {
public:
    static Ref<Job> make(Routine routine, bool shouldStart = true);

    bool DebugLogAllActions = false;
    Event<bool> jobComplete; // whether it was killed; once, after the last child

    bool started() const { return _started; }
    bool running() const { return _running; }
    bool paused() const { return _paused; }
    bool killed() const { return _jobWasKilled; }

    void start();             // the first step runs inside this call
    Routine startAsRoutine(); // for a routine that wants to wait for this job
    void pause();
    void unpause();
    void kill(); // noticed at the next step, which raises jobComplete
    void killWithDebug();
    static void debugCheckRunning(const Ref<Job>& job, std::string_view name);

    // Children run one after the other when the job's own routine has ended, as routines alone.
    Ref<Job> createAndAddChildJob(Routine routine);
    void addChildJob(Ref<Job> child);
    void removeChildJob(const Ref<Job>& child);
    int32_t ChildJobsCount() const { return static_cast<int32_t>(_childJobQueue.size()); }

    std::string ToString() const;

protected:
    explicit Job(Routine routine);
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    virtual Routines* Runner() const; // none: the job does not start
    virtual std::string Name() const;
    virtual void OnWorkBegun() {}
    virtual void OnWorkEnded() {}

private:
    struct RoutineHold;
    Routine doWork(Ref<Job> self);
    void debugLog(std::string_view message) const;

    Routine _routine;
    std::deque<Ref<Job>> _childJobQueue;
    bool _started = false, _running = false, _paused = false, _jobWasKilled = false;
};

class JobHelper { // for jobs that may be none
public:
    static void kill_job(const Ref<Job>& job);
    static void pause_job(const Ref<Job>& job);
    static void resume_job(const Ref<Job>& job);
    static bool is_running(const Ref<Job>& job) { return job && job->running(); }
    static bool is_started(const Ref<Job>& job) { return job && job->started(); }
};

namespace Core {

class JobManager : public Component {};

// The same with a name, a count of living jobs of that name, and a runner of the caller's choice.
class Job : public orvanta::Job {
public:
    static Ref<Job> make(Routine routine, std::string name = {}, bool shouldStart = true);
    static int32_t LiveJobs(const std::string& name);

    Handle<Core::JobManager> JobManager; // none: the game's

protected:
    Job(Routine routine, std::string name);
    template <class T, class... Args> friend Ref<T> orvanta::New(Args&&... args);
    Routines* Runner() const override;
    std::string Name() const override { return _name; }
    void OnWorkBegun() override;
    void OnWorkEnded() override;

private:
    std::string _name;
};

using JobHelper = orvanta::JobHelper;

} // namespace Core
} // namespace orvanta
