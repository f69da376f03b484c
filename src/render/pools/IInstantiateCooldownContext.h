#pragma once

namespace orvanta {

// On whose behalf an effect is asked for: the same one may not get too many too quickly.
class IInstantiateCooldownContext {
public:
    virtual ~IInstantiateCooldownContext() = default;
    virtual std::optional<int32_t> GetContextHash() const = 0; // none: nobody in particular
    virtual bool ShouldIgnoreInstantiateCooldown() const = 0;
};

} // namespace orvanta
