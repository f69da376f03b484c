/*
 * Writes a name and a level into two texts and leaves BubblesRotation when removed.
 */
#include "visuals/bubbles/NameLevelBubble.h"

#include "config/texts/ShopStrings.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubblesRotation.h"

namespace orvanta {

static const Registered<NameLevelBubble> registered;

NameLevelBubble::~NameLevelBubble() = default;

void NameLevelBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

void NameLevelBubble::UpdateNameLevel(std::string_view name, int32_t level, bool showLevel, bool greenLevel) {
    Name->SetText(name);
    // The number is formatted first, so a green 7 enters LevelFormat as #G7##. Without a level the
    // text is emptied, which also wipes an earlier one.
    Level->SetText(showLevel ? FormatOrAsIs(GlobalConstants::ShopStrings::LevelFormat,
                                            Format(greenLevel ? "#G{0}##" : "{0}", level))
                             : "");
}

} // namespace orvanta
