/*
 * Collects items and passes them to an asynchronous action when SendQueue is called, which does
 * nothing while a batch is out, the pause lasts, the application isn't reachable or the queue is
 * empty. A success resets the retry count. The queue must outlive a pending send, which uses its
 * members after the await.
 */
#pragma once

#include "core/io/BackOff.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Application.h"

namespace orvanta {

// Hands its items in batches to an action, one batch at a time. After a failure the batch goes back and the pause
// grows.
template <class T> class ActionQueue {
public:
    using ActionQueueDelegate = std::function<Task<>(std::vector<T>)>;

    ActionQueue(int32_t packSize, ActionQueueDelegate action) : _packSize(packSize), _action(std::move(action)) {}

    void Enqueue(T el) { _queue.push_back(std::move(el)); }
    int32_t Count() const { return static_cast<int32_t>(_queue.size()); }

    // At most one batch: the owner calls it again.
    Task<> SendQueue() {
        if (_queueInFlight || !QueueBackOffDone() || !Application::IsReachable() || _queue.empty()) {
            co_return;
        }
        // Set before the first await, so a second call made meanwhile returns at once.
        _queueInFlight = true;
        std::vector<T> batch;
        while (static_cast<int32_t>(batch.size()) < _packSize && !_queue.empty()) {
            batch.push_back(std::move(_queue.front()));
            _queue.pop_front();
        }
        // The action gets the newest first: a, b, c are handed over as c, b, a.
        std::ranges::reverse(batch);
        try {
            // Passed as a copy, so the batch is still whole for the catch block.
            co_await _action(batch);
            _retryCount = 0;
        } catch (...) {
            zoLog::Warn(this, "Error executing action: " + ErrorText(std::current_exception()));
            UpdateBackoff();
            // The items go behind what is waiting: with d left over, the queue becomes d, c, b, a.
            std::ranges::move(batch, std::back_inserter(_queue));
        }
        _queueInFlight = false;
    }

    bool QueueBackOffDone() const { return DateTime::UtcNow() > _nextQueueLaunch; }

    // The first failure asks with 1. When the back-off offers no further pause, the last one is
    // used again.
    void UpdateBackoff() {
        const TimeSpan next = _backOff.GetNextBackOff(++_retryCount);
        if (next.Ticks() > IBackOff::NoFurtherBackOff) {
            _lastBackOffTs = next;
        }
        _nextQueueLaunch = DateTime::UtcNow() + _lastBackOffTs;
    }

private:
    std::deque<T> _queue;
    bool _queueInFlight = false;
    ExponentialBackOff _backOff{TimeSpan::FromSeconds(1), 20};
    DateTime _nextQueueLaunch;
    TimeSpan _lastBackOffTs;
    int32_t _retryCount = 0;
    const int32_t _packSize;
    const ActionQueueDelegate _action;
};

} // namespace orvanta
