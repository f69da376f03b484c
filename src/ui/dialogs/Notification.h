#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Stands on a line of the message feed, and tells when the line has been read.
class Notification : public Component {
public:
    // Counts seconds of real time.
    static constexpr float ReadingTime = 3;
    ~Notification() override;
    bool readyToBeHidden = false;
    void Notify(Callback<void()> cb);

private:
    BOOST_DESCRIBE_CLASS(Notification, (Component), (readyToBeHidden), (), ())
};

} // namespace orvanta
