#pragma once

#include "tools/chain/INotification.h"
#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

class NewObjectsNotification { // It presents what is new for the player, one thing after the other.
public:
    static Ref<INotification> Create(std::vector<OpenObjectSetupData> newObjects);
};

} // namespace orvanta
