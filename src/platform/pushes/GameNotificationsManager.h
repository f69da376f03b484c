#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class GameNotificationsManager : public Component {}; // local notifications

} // namespace orvanta
