#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

class MapObject;

// A command for a map object as that is now; `more` is what the command takes after the object.
template <class Action, class... More> Ref<Action> CommandOn(const MapObject& obj, More... more) {
    return New<Action>(obj.Code(), obj.State(), obj.ObjectId(), more...);
}

// The command has run dry, and so knows its price and its errors.
template <class Action, class... More> Ref<Action> TriedOn(const MapObject& obj, More... more) {
    Ref<Action> action = CommandOn<Action>(obj, more...);
    action->DryRun();
    return action;
}

} // namespace orvanta
