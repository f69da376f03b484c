/*
 * Calls one listener by the name of its method, with either its constant or as many of the event's
 * arguments as the method takes.
 */
#include "engine/scene/WiredEvent.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

void WiredCall::Run(std::span<const Value> arguments) const {
    // The reference holds the receiver for the whole call, even if the method drops the others.
    // One that is gone is passed over quietly.
    const Ref<Object> receiver = To.Lock();
    if (!receiver) return;
    const int32_t wanted = ClassInfo::Of(*receiver).ParameterCount(Method);
    if (wanted < 0) return;
    // The constant goes to methods with exactly one parameter. Otherwise the arguments are cut to
    // fit: of two, a method with one parameter gets the first.
    if (With && wanted == 1)
        ClassInfo::Call(*receiver, Method, std::span(&*With, 1));
    else
        ClassInfo::Call(*receiver, Method, arguments.first(std::min(arguments.size(), size_t(wanted))));
}

} // namespace orvanta
