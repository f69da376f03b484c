#pragma once

namespace orvanta {

class DamageAndBuffHighlightController;
struct HighlightColorPair;

// A unit flashes when it is hit and glows under a buff. It keeps the controller that does both.
class IDamageHighlightUser {
public:
    virtual DamageAndBuffHighlightController* DamageAndBuffHighlightControllerInstance() const = 0;
    virtual void SetDamageAndBuffHighlightControllerInstance(std::shared_ptr<DamageAndBuffHighlightController> own) = 0;
    virtual bool AllowDamageHighlight() const = 0;
    virtual void SetAllowDamageHighlight(bool allow) = 0;
    virtual bool AllowDamageRimHighlight() const = 0;
    virtual void SetAllowDamageRimHighlight(bool allow) = 0;
    virtual void ApplyDamageHighlighEffectImpl() = 0;
    virtual void ClearDamageHighlighEffectImpl() = 0;
    virtual void SetBuffImpl(const HighlightColorPair& in_buffCulminationColor,
                             const HighlightColorPair& in_buffAmbientColor) = 0;
    virtual void StopBuffImpl() = 0;

protected:
    ~IDamageHighlightUser() = default;
};

} // namespace orvanta
