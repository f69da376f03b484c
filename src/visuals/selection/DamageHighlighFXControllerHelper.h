#pragma once

#include "engine/base/Maths.h"
#include "visuals/selection/IDamageHighlightUser.h"

namespace orvanta {

struct HighlightColorPair {
    Color32 fill{0, 0, 0, 0}, rim{0, 0, 0, 0};
};

// Units call these from their hooks. The first two make the user's controller when it has none.
class DamageHighlighFXControllerHelper {
public:
    static void ApplyDamageHighlighEffect(IDamageHighlightUser& user);
    static void SetBuffImpl(IDamageHighlightUser& user, const HighlightColorPair& culmination,
                            const HighlightColorPair& ambient);
    static void StopBuffImpl(IDamageHighlightUser& user);
    static void OnChangeRimHiglightAllowanceImpl(IDamageHighlightUser& user);
    static void ClearDamageHighlighEffect(IDamageHighlightUser& user);
};

} // namespace orvanta
