#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Value.h"

namespace orvanta {

class NativeObject : public RefCounted { // a class or an object of the phone's own runtime
public:
    virtual Value Call(std::string_view method, std::span<const Value> arguments) = 0; // may give a NativeObject
    virtual Value Field(std::string_view name) = 0;
};

class NativeBridge {
public:
    virtual ~NativeBridge() = default;
    virtual Ref<NativeObject> Class(std::string_view fullName) = 0; // raises when there is no such class
    virtual Ref<NativeObject> CurrentActivity() = 0;
    virtual void RunOnInterfaceThread(std::function<void()> work) = 0;
};

} // namespace orvanta
