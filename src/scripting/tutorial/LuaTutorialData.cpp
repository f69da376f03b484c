/*
 * Turns the tutorial steps that scripts describe into running ones. CreateStepLogic makes a
 * component of each part that is given and hands them to a Lua::TutorialStep, which runs them side
 * by side under one time limit. A step succeeds only if all its components do. An arrow becomes
 * one of four pointer controls, chosen by the kind of target that its text names.
 */
#include "scripting/tutorial/LuaTutorialData.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/Tools.h"
#include "tools/story/ArrowData.h"

namespace orvanta {

using StepPart = Ref<ITutorialStepComponent>;

// ---- Arrows

CursorMarkerDirection LuaArrow::ConvertDirection(std::string_view value) {
    return value == "Bottom"  ? CursorMarkerDirection::North
           : value == "Left"  ? CursorMarkerDirection::East
           : value == "Right" ? CursorMarkerDirection::West
                              : CursorMarkerDirection::South;
}

Vector2 LuaArrow::ConvertOffset(const std::vector<int32_t>& offset) {
    // Fewer than two numbers mean no offset, and those after the second are ignored: {10} gives
    // (0, 0), {10, -20, 5} gives (10, -20).
    return offset.size() > 1 ? Vector2{float(offset[0]), float(offset[1])} : Vector2();
}

Ref<ICompleteCondition> LuaArrow::CreateCompletition(const Ref<RectTransformSearch>& search) const {
    // The script's condition goes before the click: an arrow with both ends when the function says
    // so. With neither, the arrow never completes by itself.
    if (FinishFunction) return StepConditions::WorldChange(*FinishFunction);
    if (PlayerShouldClick) return New<ButtonClickCompletition>(search);
    return StepConditions::Endless();
}

StepPart LuaArrow::Convert() const {
    if (Target.empty()) return nullptr;
    PointerSetup setup{.Persistent = Persistent,
                       .Direction = ConvertDirection(Direction),
                       .PlayerShouldClick = PlayerShouldClick,
                       .SearchTimeout = SearchTimeout,
                       .CameraFocus = CameraFocus,
                       .LockedOnCompleted = LockedOnCompleted};
    const TargetSearch::Target target = TargetSearch::Parse(Target, PathExact);
    // On a map object the finish function is passed as Reached, null when there is none. Arrows at
    // positions and colliders get nothing but the shared setup.
    if (const auto* object = std::get_if<Ref<MapObjectSearch>>(&target))
        return New<MapObjectPointerControl>(
            std::move(setup), *object,
            MapObjectPointerControl::Extras{.BacklayerAlpha = BacklayerAlpha,
                                            .Reached = FinishFunction ? StepConditions::WorldChange(*FinishFunction)
                                                                      : nullptr});
    if (const auto* place = std::get_if<PositionTarget>(&target))
        return New<PositionPointerControl>(std::move(setup), place->Position);
    if (const auto* node = std::get_if<Ref<TransformSearch>>(&target))
        return New<ColliderPointerControl>(std::move(setup), *node);
    // Only this alternative is left, and std::get would throw on a new fifth one. The control and
    // its click condition share the same search.
    const auto& element = std::get<Ref<RectTransformSearch>>(target);
    UIPointerControl::Extras extras{.Offset = ConvertOffset(Offset),
                                    .BacklayerAlpha = BacklayerAlpha,
                                    .Completition = CreateCompletition(element),
                                    .LockDragParentScroll = LockDragParentScroll.value_or(false)};
    if (LabelUpdateFunction) extras.Label = StepConditions::Label(*LabelUpdateFunction, Label);
    return New<UIPointerControl>(std::move(setup), element, std::move(extras));
}

// ---- Steps

Ref<Lua::TutorialStep> LuaTutorialStep::CreateStepLogic() const {
    // The order here is the order in which Show starts the components and ClearOnCancel clears
    // them.
    std::vector<StepPart> parts;
    const auto add = [&](const auto& data, auto make) {
        if (data) parts.push_back(make(*data));
    };
    add(OpenBox, &StepComponents::OpenBox);
    // Not done through add, since an arrow that is given may still lack a target. Convert then
    // returns null, which Show would dereference.
    if (const StepPart arrow = Arrow ? Arrow->Convert() : nullptr) parts.push_back(arrow);
    add(CameraFocus, &StepComponents::FocusCamera);
    add(Execute, &StepComponents::Execute);
    add(ScrollTo, &StepComponents::ScrollTo);
    add(Message, &StepComponents::ShowMessage);
    add(VisibleForms, &StepComponents::SetAllowedForms);
    add(DemoReplay, &StepComponents::ShowDemoReplay);
    add(PseudoDeploy, &StepComponents::ShowGhosts);
    if (SkipButton) parts.push_back(StepComponents::OfferSkip());
    if (FinishCondition) parts.push_back(New<StepFinishCondition>(*FinishCondition));
    add(LockTouches, &StepComponents::SetTouches);
    add(AutoDeploy, &StepComponents::DeployUnits);
    return New<Lua::TutorialStep>(*this, std::move(parts));
}

Lua::TutorialStep::TutorialStep(const LuaTutorialStep& data, std::vector<StepPart> components)
    : _timeLimit(data.TimeLimit)
    , _startDelay(data.StartDelay)
    , _toolFilter(data.ToolFilter)
    , _removeChildTool(data.RootToolRemoveChildTool)
    , _components(std::move(components)) {}

static Task<bool> WaitSeconds(float seconds, CancellationToken token) { // whether it was cancelled
    co_return co_await Frame::Delay(seconds, TimeKind::Real, token).Quietly();
}

Task<bool> Lua::TutorialStep::Run(CancellationToken cancellationToken) {
    const auto fail = [](const std::string& why) {
        zoLog::Warn(LuaTutorials::Logger, why);
        return false;
    };
    Tools& tools = *Holder::ToolsRoot;
    // Comes before the delay and the filter, so that the filter sees the tool which is on top once
    // the child is gone.
    if (_removeChildTool && tools.RootTool) tools.RootTool->RemoveChildTool(/*stopAllJobs=*/false);
    if (co_await WaitSeconds(_startDelay, cancellationToken)) co_return fail("Step cancelled");
    // Checked after the delay, so a window opened meanwhile counts. Without a filter each tool
    // will do; an empty list matches none, and the step fails.
    if (_toolFilter) {
        const std::string top = LuaTutorials::NameOf(tools.TopTool().get());
        if (std::ranges::find(*_toolFilter, top) == _toolFilter->end())
            co_return fail("ToolFilter doesn't contains tool " + top);
    }
    const ShowScope show({cancellationToken});
    const Task<bool> shown = Show(show.Source.Token());
    // WhenAny gives the index of the task that ended first: 0 for the components, 1 for the timer.
    // With a limit of 30, components still busy after 30 seconds give 1, and the step fails. The
    // result of shown is read only for 0, when it is there.
    const int32_t first = co_await WhenAny({shown, WaitSeconds(_timeLimit, show.Source.Token())});
    const bool result = first == 0 && shown.Result();
    if (!result) zoLog::Info(LuaTutorials::Logger, first == 0 ? "Some components failed" : "Step lifetime expired");
    co_return result;
}

Task<bool> Lua::TutorialStep::Show(CancellationToken cancellationToken) {
    std::vector<Task<bool>> running;
    // All are started before the first is awaited, so they run together. A step without components
    // has no failure to count and succeeds.
    for (const StepPart& component : _components) running.push_back(component->Run(cancellationToken));
    const std::vector<bool> results = co_await WhenAll(std::move(running));
    co_return std::ranges::count(results, false) == 0;
}

// Despite its name it is also called for steps that succeeded, once their tutorial is over, so
// components must bear it after a normal end.
void Lua::TutorialStep::ClearOnCancel() {
    for (const StepPart& component : _components) component->ClearOnCancel();
}

} // namespace orvanta
