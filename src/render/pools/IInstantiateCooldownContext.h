#pragma once

namespace orvanta {

// On whose behalf an effect is asked for: the same one may not get too many too quickly.
class IInstantiateCooldownContext {
public:
    virtual ~IInstantiateCooldownContext() = default;
    // None stands for nobody in particular.
    virtual std::optional<int32_t> GetContextHash() const = 0;
    virtual bool ShouldIgnoreInstantiateCooldown() const = 0;
};

} // namespace orvanta
