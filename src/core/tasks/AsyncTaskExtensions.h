#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Runs of a method on behalf of its object: starting the same method again cancels the run before, and a run ends with
// its object. Errors are logged, never passed on.
class AsyncTaskExtensions {
public:
    using Started = std::pair<int32_t, Task<>>; // the run's key, and the run

    static void CancelAndDispose(CancellationSource& cts) {
        cts.Cancel();
        cts.Dispose();
    }

    template <class T, class Base>
    static Started RunTask(T* owner, Task<> (Base::*taskFunction)(CancellationToken),
                           std::initializer_list<CancellationToken> tokens = {}) {
        return Run(owner, KeyOf(taskFunction), tokens,
                   [owner, taskFunction](CancellationToken token) { return (owner->*taskFunction)(std::move(token)); });
    }
    template <class T, class Base, class P>
    static Started RunTask(T* owner, Task<> (Base::*taskFunction)(P, CancellationToken),
                           std::type_identity_t<std::remove_cvref_t<P>> param,
                           std::initializer_list<CancellationToken> tokens = {}) {
        return Run(owner, KeyOf(taskFunction), tokens,
                   [owner, taskFunction, param = std::move(param)](CancellationToken token) {
                       return (owner->*taskFunction)(param, std::move(token));
                   });
    }
    template <class T, class Method> static void CancelTask(T* owner, Method taskFunction) {
        Cancel(owner, KeyOf(taskFunction));
    }
    static bool IsRunning(const RefCounted* owner, int32_t key);

private:
    using Function = std::function<Task<>(CancellationToken)>;

    template <class Method> static size_t KeyOf(Method method) {
        std::array<char, sizeof(Method)> code;
        std::memcpy(code.data(), &method, sizeof method);
        return std::hash<std::string_view>()({code.data(), code.size()});
    }
    static Started Run(RefCounted* owner, size_t method, std::initializer_list<CancellationToken> tokens,
                       Function function);
    static Task<> Watch(Ref<RefCounted> owner, int32_t key, CancellationToken token, Function function);
    static void Cancel(const RefCounted* owner, size_t method);
};

class AsyncTaskUtils {
public:
    // The result of an operation that reports through a callback, one frame after it came. The token is asked when the
    // callback is called; it does not end the wait.
    template <class T>
    static Task<T> RunCallbackAsync(std::function<void(std::function<void(T)>)> func,
                                    CancellationToken cancellationToken) {
        const CompletionSource<T> source;
        try {
            func([source, cancellationToken](T result) {
                if (cancellationToken.IsCancelled()) {
                    source.TrySetCancelled();
                }
                source.TrySetResult(std::move(result));
            });
        } catch (...) {
            source.TrySetError(std::current_exception());
        }
        std::exception_ptr failure;
        std::optional<T> result;
        try {
            result = co_await source.Awaited();
        } catch (...) {
            failure = std::current_exception();
        }
        co_await NextFrame();
        if (failure) {
            std::rethrow_exception(failure);
        }
        co_return std::move(*result);
    }

private:
    static Task<> NextFrame();
};

} // namespace orvanta
