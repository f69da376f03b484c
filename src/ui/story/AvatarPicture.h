#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/device/DialogsHelper.h"

namespace orvanta {

class UIRenderer3D;

// Shows the adviser beside a list. He stays once he is there; an event may dress him up. False: he can't be shown.
Task<bool> ShowAvatar(Handle<UIRenderer3D> renderer, AvatarType avatar, CancellationToken token);

} // namespace orvanta
