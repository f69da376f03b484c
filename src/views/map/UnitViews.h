#pragma once

#include "core/values/Int2.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Unit;

// Makes the models of a base's inhabitants: inside the call, or later when the debug switch asks for that.
class UnitViews {
public:
    static bool ComeLater();
    static void Show(Unit& unit, const Int2& cell, CancellationToken token, Callback<void(bool late)> shown);
    static void Rebuild(Unit& unit, CancellationToken token, Callback<void()> shown = {}); // where it stands
};

} // namespace orvanta
