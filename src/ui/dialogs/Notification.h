#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Notification : public Component { // on a line of the message feed: tells when the line has been read
public:
    static constexpr float ReadingTime = 3; // seconds, of real time
    ~Notification() override;
    bool readyToBeHidden = false;
    void Notify(Callback<void()> cb);

private:
    BOOST_DESCRIBE_CLASS(Notification, (Component), (readyToBeHidden), (), ())
};

} // namespace orvanta
