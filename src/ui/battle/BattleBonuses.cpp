/*
 * Joins the buffs of one side into a single text, one per line, and puts it under its heading.
 */
#include "ui/battle/BattleBonuses.h"

#include "config/ConfigConstants.h"
#include "engine/scene/SceneObject.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

void ShowBattleBonuses(const Handle<SceneObject>& group, ZoText& label, ZoText& list, std::string_view heading,
                       const std::function<std::vector<std::string>()>& buffs) {
    // This comes before buffs() is called, so a disabled list costs nothing and leaves the group
    // and both texts untouched.
    if (ConfigConstants::show_defender_buffs == 0) return;
    std::string lines;
    for (const std::string& buff : buffs()) lines += (lines.empty() ? "" : "\n") + buff;
    if (lines.empty()) return SetShown(group, false);
    label.SetText(heading);
    list.SetText(lines);
}

} // namespace orvanta
