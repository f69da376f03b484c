/*
 * Builds the command for the held object, or for a substitute passed in, and can dry-run it so the
 * caller reads the outcome first.
 */
#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

// The files of SelectObjectTool share these templates.

template <class Action> Ref<Action> SelectObjectTool::CommandFor(const MapObject* target) const {
    // A null target means the held object, so `_object` must be set then.
    const MapObject& obj = target ? *target : *_object;
    return New<Action>(obj.Code(), obj.State(), obj.ObjectId());
}

template <class Action> Ref<Action> SelectObjectTool::Tried(const MapObject* target) const {
    Ref<Action> action = CommandFor<Action>(target);
    action->DryRun();
    return action;
}

} // namespace orvanta
