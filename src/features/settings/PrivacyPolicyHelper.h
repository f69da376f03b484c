#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class INotification;

class PrivacyPolicyHelper { // whether the notice was accepted
public:
    Ref<INotification> AsNotification(); // It shows the notice when that is due.
};

} // namespace orvanta
