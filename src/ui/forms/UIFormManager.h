/*
 * Joins a thin front for UICanvases with an implementation of IPrewarmLoader, and holds the canvas
 * and layer names under which other code looks things up. Queries go to the canvases; prewarming
 * goes to the resources manager and ends in the messages manager. The object itself stores nothing
 * but references to these three.
 */
#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "config/GlobalConstants.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class IControllableScroll;
class MessagesManager;
class RectTransform;
class ResourcesManager;
class UICanvas;
class UICanvases;

// The tools' way to the canvases, and what of the interface is loaded ahead. Forms belong to their proxies.
class UIFormManager : public IPrewarmLoader {
public:
    // MAIN_CANVAS is also compared with the tag of a canvas when a form is attached. On a match
    // the graphics of the form lose their masking, so a changed text here changes how forms are
    // drawn.
    static constexpr std::string_view MAIN_CANVAS = "MainCanvas", TOP_CANVAS = "TopCanvas", TOP_CANVAS_LAYER = "Top",
                                      BLANK_CANVAS = "BlankCanvas", BUBBLE_CANVAS = "BubblesCanvas";
    static constexpr std::array<std::string_view, 5> BubblesLayers{
        GlobalConstants::MainBubblesLayer, GlobalConstants::SquadWarAsteroidsBubblesLayer,
        GlobalConstants::CampaingAsteroidsBubblesLayer, GlobalConstants::CampaingAsteroidsRuzozBubblesLayer,
        GlobalConstants::RuzozBaseBubblesLayer};

    UIFormManager(UICanvases& uiCanvases, ResourcesManager& resourcesManager, MessagesManager& messagesManager);
    ~UIFormManager() override;

    Task<> MakeTopCanvasScreenshotAsync(bool blur, CancellationToken token);
    void ReleaseTopCanvasScreenshoter();
    RectTransform* GetTransformInActiveCanvas(bool pathExact, const std::vector<std::string>& path) const;
    RectTransform* GetTransformByNameInActiveCanvas(std::string_view formName, std::string_view name) const;
    IControllableScroll* GetScrollInActiveCanvas(std::string_view formName, std::string_view name) const;
    bool ModalFormIsOpened() const;
    UICanvas* GetTopCanvas() const;

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return {}; }

private:
    // The three services are held by reference and not owned, so they must outlive this object.
    UICanvases& _canvases;
    ResourcesManager& _resourcesManager;
    MessagesManager& _messagesManager;
};

} // namespace orvanta
