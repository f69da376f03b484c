/*
 * Packs a choice into five parameters and reads them back by position, so both methods must keep
 * the same order.
 */
#include "ui/dialogs/PopupChoice.h"

#include "engine/base/text/Strings.h"

namespace orvanta {

Ref<UIEventArgs> PopupChoice::ToArgs(RefCounted* sender) const {
    return New<UIEventArgsWithObjects>(sender,
                                       std::vector<Value>{Action, Url, DisableBlurscreen, OpenOutside, MetaType});
}

PopupChoice PopupChoice::From(const UIEventArgs& args) {
    const auto* given = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    if (!given || given->parameters.size() != 5) return {};
    const auto text = [&](size_t index) { return given->parameters[index].ToText(); };
    // Flags are compared as lower-case text: "True" counts as true, and anything but "true" as
    // false.
    const auto isTrue = [&](size_t index) { return Strings::Lower(text(index)) == "true"; };
    return {text(0), text(1), isTrue(2), isTrue(3), text(4)};
}

} // namespace orvanta
