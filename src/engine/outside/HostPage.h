#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Value.h"

namespace orvanta {

class HostPage { // the web page that carries the web build
public:
    using Answer = Callback<void(std::string_view)>;
    virtual ~HostPage() = default;
    virtual void Call(std::string_view function, std::optional<std::string_view> text, Answer resolve,
                      Answer reject) = 0;
    virtual void Tell(std::string_view function, std::span<const Value> arguments = {}) = 0; // no answer
    virtual void Listen(std::string_view notification, Answer handler) = 0; // one handler for each, kept for the run
};

} // namespace orvanta
