/*
 * Gives each subscriber a queue of its own, filled by Publish and emptied by Next. The stream owns
 * the channel and the broker holds it weakly, so dropping the stream unsubscribes. A subscriber
 * gets what is published after it subscribed, and values still queued at Dispose are read before
 * the end is told.
 */
#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// Published values reach every subscriber, each in its own time.
template <class T> class AsyncMessageBroker {
    struct Channel {
        std::deque<T> values;
        bool closed = false;
        CompletionSource<> changed;
        // The fresh source goes in first: a reader resumed by TrySetResult may wait again at once,
        // and has to find the new one.
        void Announce() { std::exchange(changed, CompletionSource<>()).TrySetResult(); }
    };

public:
    class Stream {
    public:
        Task<std::optional<T>> Next() { return Read(_channel); } // none: the broker has ended

    private:
        friend AsyncMessageBroker;
        // Static with a shared pointer, so a pending read keeps the channel alive without its
        // stream.
        static Task<std::optional<T>> Read(std::shared_ptr<Channel> channel) {
            // A loop, since two reads may wake for one value and the later one must wait again.
            while (channel->values.empty() && !channel->closed) {
                co_await channel->changed.Awaited();
            }
            if (channel->values.empty()) {
                co_return std::nullopt;
            }
            std::optional<T> value(std::move(channel->values.front()));
            channel->values.pop_front();
            co_return value;
        }
        std::shared_ptr<Channel> _channel = std::make_shared<Channel>();
    };

    ~AsyncMessageBroker() { Dispose(); }

    void Publish(const T& value) {
        std::erase_if(_channels, [](const auto& channel) { return channel.expired(); });
        // Goes over a copy, because a resumed reader may subscribe and change the list.
        for (const auto& weak : std::vector(_channels)) {
            if (const auto channel = weak.lock()) {
                channel->values.push_back(value);
                channel->Announce();
            }
        }
    }

    Stream Subscribe() {
        Stream stream;
        stream._channel->closed = _closed;
        _channels.push_back(stream._channel);
        return stream;
    }

    void Dispose() {
        // Set first, so that a subscription made by a resumed reader starts closed.
        _closed = true;
        for (const auto& weak : std::exchange(_channels, {})) {
            if (const auto channel = weak.lock()) {
                channel->closed = true;
                channel->Announce();
            }
        }
    }

private:
    std::vector<std::weak_ptr<Channel>> _channels;
    bool _closed = false;
};

} // namespace orvanta
