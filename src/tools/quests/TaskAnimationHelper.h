#pragma once

#include "ui/quests/ITaskWidget.h"

namespace orvanta {

class Component;
class CounterSpriteAnimation;
class QuestDetails;

class TaskAnimationHelper { // The reward of a task flies off when the player takes it.
public:
    template <class T> void StartAnimation(const QuestDetails* quest, T* widget) { Start(quest, widget, widget); }

private:
    void Start(const QuestDetails* quest, const ITaskWidget* widget, const Component* place);
    static void AnimationFinishHandler(CounterSpriteAnimation& sender, bool result);
};

} // namespace orvanta
