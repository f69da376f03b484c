#pragma once

#include "engine/base/Maths.h"
#include "visuals/selection/IDamageHighlightUser.h"

namespace orvanta {

class PropertyBlock;

struct HighlightColorPair { // Its arithmetic is done on bytes, and truncates.
    Color32 fill{0, 0, 0, 0}, rim{0, 0, 0, 0};

    void ApplayToMPB(PropertyBlock& block, bool useRim) const;
    static HighlightColorPair LerpUnclamped(const HighlightColorPair& from, const HighlightColorPair& to, float t);
    static Color32 MixByAlpha(Color32 a, Color32 b);
    static HighlightColorPair MixByAlpha(const HighlightColorPair& a, const HighlightColorPair& b) {
        return {MixByAlpha(a.fill, b.fill), MixByAlpha(a.rim, b.rim)};
    }
};

// Units call these from their hooks. The first two make the user's controller when it has none.
class DamageHighlighFXControllerHelper {
public:
    static void ApplyDamageHighlighEffect(IDamageHighlightUser& user);
    static void SetBuffImpl(IDamageHighlightUser& user, const HighlightColorPair& culmination,
                            const HighlightColorPair& ambient);
    static DamageAndBuffHighlightController* InitDamageHighlight(IDamageHighlightUser& user);
    static void StopBuffImpl(IDamageHighlightUser& user);
    static void OnChangeRimHiglightAllowanceImpl(IDamageHighlightUser& user);
    static void ClearDamageHighlighEffect(IDamageHighlightUser& user);
};

} // namespace orvanta
