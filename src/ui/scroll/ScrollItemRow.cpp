/*
 * Makes copies until there is one for each datum, then fills as many as are needed and switches
 * off the rest: with 3 data and 5 copies, the last two are hidden.
 */
#include "ui/scroll/ScrollItemRow.h"

#include "engine/scene/SceneObject.h"

namespace orvanta {

void RefreshScrollItemRow(std::vector<Handle<UIScrollItem>>& widgets, const UIScrollItem& itemTemplate,
                          Transform& parent, const ScrollItems& data) {
    while (widgets.size() < data.size()) widgets.emplace_back(SceneObject::Instantiate(itemTemplate, parent));
    for (size_t i = 0; i < widgets.size(); ++i) {
        widgets[i]->GetSceneObject().SetActive(i < data.size());
        if (i < data.size()) widgets[i]->RefreshBase(data[i]);
    }
}

} // namespace orvanta
