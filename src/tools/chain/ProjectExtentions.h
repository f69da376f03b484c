#pragma once

#include "tools/chain/INotification.h"

namespace orvanta {

class MapView;

class ProjectExtentions {
public:
    // To the home base's root tool, or into the queue that it takes over once it can show something.
    static void AddNotification(MapView* mapView, Ref<INotification> notification);
};

} // namespace orvanta
