/*
 * Finds the row of a quest in the list and copies its reward icons with the gain written on them;
 * the row itself ends up unchanged.
 */
#include "ui/quests/ITaskWidget.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "tools/quests/QuestDetails.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

SceneObject* ITaskWidget::GetAnimatedObject(const QuestDetails& quest) const {
    const UIScrollList* list = GetUIScrollList();
    auto* row =
        list && list->ItemsData() ? As<IAchievementTaskItemWidget>(list->GetWidgetAccordingData(&quest)) : nullptr;
    const SceneObject* icons = row ? row->GetIconGroup() : nullptr;
    if (!icons) return nullptr;
    const std::string ownText = row->GetRewardCounterText();
    // The copy takes over the text of the moment, so the row's own text returns only after
    // Instantiate.
    row->SetRewardCounterText("+" + quest.GetRewardString());
    SceneObject* copy = SceneObject::Instantiate(*icons);
    row->SetRewardCounterText(ownText);
    return copy;
}

} // namespace orvanta
