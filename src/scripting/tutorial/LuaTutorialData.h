#pragma once

#include "scripting/steps/DeployLessons.h"
#include "scripting/steps/StepComponents.h"

namespace orvanta {

namespace Lua {
class TutorialStep;
}

// What a step points at; TargetSearch tells how targets are written.
struct LuaArrow {
    std::string Target, Direction; // Direction: the side on which the arrow stands
    std::vector<int32_t> Offset;   // canvas units
    bool PlayerShouldClick = true, Persistent = false, PathExact = false;
    float SearchTimeout = 2, BacklayerAlpha = 0; // The latter dims all else, and keeps touches away from it.
    std::optional<CameraFocusBase> CameraFocus = CameraFocusBase();
    std::optional<orvanta::Label> Label;
    std::optional<LuaTutorialExecute> LabelUpdateFunction, FinishFunction;
    std::optional<bool> LockedOnCompleted, LockDragParentScroll;

    Ref<ITutorialStepComponent> Convert() const; // none without a target
    static CursorMarkerDirection ConvertDirection(std::string_view value);
    static Vector2 ConvertOffset(const std::vector<int32_t>& offset);
    Ref<ICompleteCondition> CreateCompletition(const Ref<RectTransformSearch>& search) const;
    BOOST_DESCRIBE_CLASS(LuaArrow, (),
                         (Target, Direction, Offset, PlayerShouldClick, SearchTimeout, Persistent, BacklayerAlpha,
                          PathExact, CameraFocus, Label, LabelUpdateFunction, FinishFunction, LockedOnCompleted,
                          LockDragParentScroll),
                         (), ())
};

struct LuaTutorialStep { // Each part that a script gives becomes a component of the step.
    std::optional<LuaMessage> Message;
    std::optional<LuaArrow> Arrow;
    std::optional<LuaCameraFocus> CameraFocus;
    std::optional<LuaTutorialScrollTo> ScrollTo;
    std::optional<TutorialOpenBox> OpenBox;
    std::optional<std::vector<std::string>> ToolFilter; // runs only over one of these tools
    float StartDelay = 0, TimeLimit = 30;               // seconds
    std::optional<LuaTutorialExecute> Execute;
    std::optional<std::vector<std::string>> VisibleForms; // from here to the end of the tutorial
    std::optional<DemoReplayData> DemoReplay;
    std::optional<PseudoDeployData> PseudoDeploy;
    std::optional<AutoDeployData> AutoDeploy;
    bool RootToolRemoveChildTool = false, SkipButton = false;
    std::optional<StepFinishCondition::Data> FinishCondition;
    std::optional<orvanta::LockTouches> LockTouches;

    Ref<Lua::TutorialStep> CreateStepLogic() const;
    BOOST_DESCRIBE_CLASS(LuaTutorialStep, (),
                         (Message, Arrow, CameraFocus, ScrollTo, OpenBox, ToolFilter, StartDelay, TimeLimit, Execute,
                          VisibleForms, DemoReplay, PseudoDeploy, AutoDeploy, RootToolRemoveChildTool, SkipButton,
                          FinishCondition, LockTouches),
                         (), ())
};

enum class AnalyticsEventTutorialProgressTutorialType : int32_t;

class LuaTutorialData : public RefCounted {
public:
    std::string Id;
    std::vector<LuaTutorialStep> Steps;
    std::string NextTutorial; // the script's function that gives it
    bool HideOtherTutorialsButtons = true, SoftTutorial = false;
    int32_t Type = 0; // of AnalyticsEventTutorialProgressTutorialType
    BOOST_DESCRIBE_CLASS(LuaTutorialData, (), (Id, Steps, NextTutorial, HideOtherTutorialsButtons, SoftTutorial, Type),
                         (), ())
};

class Lua::TutorialStep : public RefCounted { // a step that runs
public:
    TutorialStep(const LuaTutorialStep& data, std::vector<Ref<ITutorialStepComponent>> components);
    Task<bool> Run(CancellationToken cancellationToken);
    void ClearOnCancel();

private:
    Task<bool> Show(CancellationToken cancellationToken);

    const float _timeLimit, _startDelay;
    const std::optional<std::vector<std::string>> _toolFilter;
    const bool _removeChildTool;
    const std::vector<Ref<ITutorialStepComponent>> _components;
};

} // namespace orvanta
