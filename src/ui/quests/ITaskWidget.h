#pragma once

namespace orvanta {

class QuestDetails;
class SceneObject;
class UIScrollList;

class IAchievementTaskItemWidget { // the row of one task
public:
    virtual ~IAchievementTaskItemWidget() = default;
    virtual std::string GetRewardCounterText() const = 0;
    virtual void SetRewardCounterText(std::string_view text) = 0;
    virtual SceneObject* GetIconGroup() const = 0; // with the reward's icon and counter
};

class ITaskWidget { // a list of tasks or achievements
public:
    virtual ~ITaskWidget() = default;
    virtual UIScrollList* GetUIScrollList() const = 0;
    // A copy of the reward in a task's row, with "+" before its amount, for the caller to fly. None: the task is out of
    // view.
    SceneObject* GetAnimatedObject(const QuestDetails& quest) const;
};

} // namespace orvanta
