// Which groups have to be laid out before the next picture.
#pragma once

#include "engine/ui/Fwd.h"

namespace orvanta {

class LayoutMarks {
public:
    static void SizeChanged(RectTransform& rectangle);
    static void PartsChanged(RectTransform& rectangle);
    static void ChildrenChanged(RectTransform& parent);
    // Marks the topmost group that it belongs to.
    static void Mark(RectTransform& rectangle, bool always);
    static void Unmark(RectTransform& rectangle);
    // Outer ones come first.
    static std::vector<Handle<RectTransform>> Take();

private:
    friend class LayoutPass;
    // What a pass sets needs no other pass.
    inline static int32_t _passes = 0;
};

} // namespace orvanta
