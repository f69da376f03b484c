#pragma once

namespace orvanta {

class QuestDetails;
class SceneObject;
class UIScrollList;

class IAchievementTaskItemWidget { // This is the row of one task.
public:
    virtual ~IAchievementTaskItemWidget() = default;
    virtual std::string GetRewardCounterText() const = 0;
    virtual void SetRewardCounterText(std::string_view text) = 0;
    virtual SceneObject* GetIconGroup() const = 0; // It holds the reward's icon and counter.
};

class ITaskWidget { // This is a list of tasks or achievements.
public:
    virtual ~ITaskWidget() = default;
    virtual UIScrollList* GetUIScrollList() const = 0;
    // It copies the reward of a task's row, with "+" before its amount, for the caller to fly. It gives none for a task
    // that is out of view.
    SceneObject* GetAnimatedObject(const QuestDetails& quest) const;
};

} // namespace orvanta
