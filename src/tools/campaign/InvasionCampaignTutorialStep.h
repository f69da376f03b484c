/*
 * Declares the common base of the invasion tour's steps and the five steps themselves. The base
 * offers two ways to run a step, a talk or an arrow, and a subclass picks one in Show. All steps
 * share one progress record and differ in it by their id, while the tool they work on is held by
 * reference.
 */
#pragma once

#include "tools/story/Guide.h"

namespace orvanta {

class InvasionCampaignTutorialTool;
class SceneObject;
enum class CursorMarkerDirection : int32_t;

class InvasionCampaignTutorialStep : public ShownStep {
public:
    // The saved progress goes by this key, so with another key the tour wouldn't find what players
    // have already done.
    static constexpr GuideProgress Progress{"invasion_campaign_tutorial"};
    virtual Ref<DialogData> Reminder() const { return nullptr; } // for who comes back to an arrow: what it is about

protected:
    using Speech = std::pair<AvatarType, std::string_view>;
    InvasionCampaignTutorialStep(InvasionCampaignTutorialTool& tool, int32_t id)
        : ShownStep(Progress, id, /*force=*/false)
        , _tool(tool) {}

    static Ref<DialogData> Line(Speech speech);
    void PlayDialogs(std::initializer_list<Speech> speeches);                        // The last one completes the step.
    void PointAt(SceneObject* target, CursorMarkerDirection side, Event<>& pressed); // A press there completes it.
    // An override has to call this version last, as it unsubscribes, clears the marker and
    // completes the step.
    virtual void OnClick();

    InvasionCampaignTutorialTool& _tool;

private:
    // Not owned. It is null until PointAt runs, and the event must outlive the wait for the press.
    Event<>* _pressed = nullptr; // what the arrow waits for
};

class InvasionCampaignTutorialStep_EntranceDialog : public InvasionCampaignTutorialStep {
public:
    explicit InvasionCampaignTutorialStep_EntranceDialog(InvasionCampaignTutorialTool& tool)
        : InvasionCampaignTutorialStep(tool, 1) {}
    void Show() override;
};

class InvasionCampaignTutorialStep_PointToLose : public InvasionCampaignTutorialStep { // what the enemy has lost
public:
    explicit InvasionCampaignTutorialStep_PointToLose(InvasionCampaignTutorialTool& tool)
        : InvasionCampaignTutorialStep(tool, 2) {}
    Ref<DialogData> Reminder() const override;
    void Show() override;

protected:
    void OnClick() override;
};

// A talk between the two arrows. It has no reminder, so a tour resumed here starts with the talk
// itself.
class InvasionCampaignTutorialStep_FightDialog : public InvasionCampaignTutorialStep {
public:
    explicit InvasionCampaignTutorialStep_FightDialog(InvasionCampaignTutorialTool& tool)
        : InvasionCampaignTutorialStep(tool, 3) {}
    void Show() override;
};

class InvasionCampaignTutorialStep_PointToHelpFight : public InvasionCampaignTutorialStep { // the squad's help
public:
    explicit InvasionCampaignTutorialStep_PointToHelpFight(InvasionCampaignTutorialTool& tool)
        : InvasionCampaignTutorialStep(tool, 4) {}
    Ref<DialogData> Reminder() const override;
    void Show() override;

protected:
    void OnClick() override;
};

// The last step: once it completes, the index reaches the end of the list and the tour is saved as
// finished.
class InvasionCampaignTutorialStep_EndCampaignDialog : public InvasionCampaignTutorialStep {
public:
    explicit InvasionCampaignTutorialStep_EndCampaignDialog(InvasionCampaignTutorialTool& tool)
        : InvasionCampaignTutorialStep(tool, 5) {}
    void Show() override;
};

} // namespace orvanta
