#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class UIForm;

// Waits until the player opens or closes a form. What tutorials show themselves does not count.
class FormEventsAwaiter : public RefCounted {
public:
    ~FormEventsAwaiter() override { Dispose(); }
    Task<> WaitFormOpened(CancellationToken token); // Cancellation ends each of them without an error.
    Task<> WaitFormClosed(CancellationToken token);
    Task<> WaitCloseOrOpen(CancellationToken token);
    void Dispose();

private:
    void OnFormOpened(UIForm& form);
    void OnFormClosed(UIForm& form);
    bool _openned = false, _closed = false;
};

} // namespace orvanta
