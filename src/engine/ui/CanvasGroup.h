#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

// Four independent settings for all that lies below. Alpha 0 alone still blocks touches and lets buttons work.
class CanvasGroup : public UiBehaviour {
public:
    float Alpha() const { return _alpha; } // as written; drawing keeps it in 0..1
    void SetAlpha(float value) { _alpha = value; }
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool value);
    bool BlocksRaycasts() const { return _blocksRaycasts; }
    void SetBlocksRaycasts(bool value) { _blocksRaycasts = value; }
    void SetUsable(bool value) { // both
        SetInteractable(value);
        SetBlocksRaycasts(value);
    }
    bool IgnoreParentGroups() const { return _ignoreParentGroups; }
    void SetIgnoreParentGroups(bool value);

    // What holds at a transform: products and conjunctions up to the first group that ignores its parents.
    struct Sum {
        float Alpha = 1;
        bool Interactable = true, BlocksRaycasts = true;
    };
    static Sum At(const Transform* transform);
    void EngineSwitched(bool on) override;

private:
    float _alpha = 1;
    bool _interactable = true, _blocksRaycasts = true, _ignoreParentGroups = false;
};
BOOST_DESCRIBE_STRUCT(CanvasGroup, (UiBehaviour),
                      (Alpha, SetAlpha, Interactable, SetInteractable, BlocksRaycasts, SetBlocksRaycasts,
                       IgnoreParentGroups, SetIgnoreParentGroups))

} // namespace orvanta
