// Elements that were made without a template get what they need to be seen and used.
#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

class DefaultParts {
public:
    static RectTransform& AddChild(RectTransform& parent, std::string_view name); // fills its parent
    static Image& AddPlate(RectTransform& parent, std::string_view name, const Color& color);
    static Text& AddText(RectTransform& parent, std::string_view name, std::string_view text);
    static Button& AddButton(RectTransform& parent, std::string_view text);
    static std::string Readable(std::string_view name); // "_closeButton" as "Close Button"
    static void PutInColumns(RectTransform& parent);    // the children, from the top left
};

} // namespace orvanta
