#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Value.h"

namespace orvanta {

class HostPage {
public:
    using Answer = Callback<void(std::string_view)>;
    virtual ~HostPage() = default;
    virtual void Call(std::string_view function, std::optional<std::string_view> text, Answer resolve,
                      Answer reject) = 0;
    // Wants no answer, as for a reload or the console.
    virtual void Tell(std::string_view function, std::span<const Value> arguments = {}) = 0;
    // There is one handler for each, kept for the run.
    virtual void Listen(std::string_view notification, Answer handler) = 0;
};

} // namespace orvanta
