/*
 * Waits for the reading time, then marks the notification as ready to be hidden and calls back.
 */
#include "ui/dialogs/Notification.h"

#include "core/tasks/Job.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<Notification> registered;

Notification::~Notification() = default;

void Notification::Notify(Callback<void()> cb) {
    Job::make([](Handle<Notification> self, Callback<void()> cb) -> Routine {
        co_yield Step::Seconds(ReadingTime, TimeKind::Real);
        // If the component is destroyed during the wait, the callback is not called.
        if (!self) co_return;
        self->readyToBeHidden = true;
        cb();
    }(this, std::move(cb)));
}

} // namespace orvanta
