#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

// What the bubbles' classes share. A template may leave out the parts that it does not show.

template <class T> void ShowPart(const Handle<T>& part, bool shown) {
    if (part) part->GetTransform().GetSceneObject().SetActive(shown);
}

inline void SetBarWidth(Image& bar, float width) {
    RectTransform& rectangle = *RectTransform::Of(&bar.GetTransform());
    rectangle.SetSizeDelta({width, rectangle.SizeDelta().y});
}

inline float BarWidth(const Image& bar) {
    return RectTransform::Of(&bar.GetTransform())->SizeDelta().x;
}

} // namespace orvanta
