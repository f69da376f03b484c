/*
 * Declares the root tool of the zerg base, which joins the scene, its forms and its tutorials. The
 * helpers come from outside, while the death tutorial and the main view model belong to the tool.
 * Tools opened from here become its child.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "tools/quests/QuestControlTool.h"
#include "tools/zerg/ZergDeathTutorial.h"

namespace orvanta {

class FormRuzozBaseMainViewModel;
class RuzozBaseHelper;
class RuzozHelper;
class TasksHelper;
class UIFormPlayer;
class UIFormResources;
class UIFormRuzozBaseMain;
class UIFormTasksButton;
class ZergObjectSelectedSignal;
class ZergObjectsDeselectSignal;

// The zerg base's root tool. The base is a scene beside the home base: it is loaded here, and what is tapped there gets
// its buttons.
class RuzozBaseTool : public ToolBase {
public:
    RuzozBaseTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, RuzozHelper& ruzozHelper, TasksHelper& tasksHelper);
    ~RuzozBaseTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    CameraMode GetToolCameraMode() const override;
    void BackHandler() override { OnHomeEventHandler(); }
    // Called on each tick of the view's builder timer once Listen has wired it.
    void BuilderTimerHandler() override;
    void MoveCameraToMilitaryBase();
    void OpenQuestTool(QuestControlTool::LayoutType layout);

protected:
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormMain(UIFormRuzozBaseMain& form);
    void SetupFormPlayer(UIFormPlayer& form);
    void SetupFormResources(UIFormResources& form);
    void SetupFormTasksButton(UIFormTasksButton& form);
    void OnTasksHandler() { OpenQuestTool(QuestControlTool::LayoutType::Common); }
    void OnHomeEventHandler();
    void OnGrowUpEventHandler();
    void BuySpice();

    void OnQuestStarted(int32_t questCode);
    void OnQuestFinished(int32_t questCode);
    void OnQuestChecked(int32_t questId);
    void ZergObjectSelectedHandler(const ZergObjectSelectedSignal& signal);
    void ZergObjectsDeselectSignalHandler(const ZergObjectsDeselectSignal& signal);
    void EvolutionChamberResearchCompletedHandler();
    bool HighlightMayRun() const;

    // The three helpers are held by reference and not owned, so they must outlive the tool.
    RuzozBaseHelper& _ruzozBaseHelper;
    RuzozHelper& _ruzozHelper;
    TasksHelper& _tasksHelper;
    // Constructed with a reference to this tool, so the tool must stay at the same address.
    ZergDeathTutorial _zergDeathTutorial;
    // Const, so each setup of the main form gets the same view model.
    const Ref<FormRuzozBaseMainViewModel> _mainViewModel;
};

} // namespace orvanta
