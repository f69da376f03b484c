#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class Canvas;
class ClassInfo;
class IControllableScroll;
class RectTransform;
class ResourcesManager;
class TopCamera;
class UICamera;
class UICanvas;
class UIForm;
class UIScreenshoter;

// Makes and tracks the canvases: the main one for ordinary forms, the top one over everything, and one for each modal
// form. A modal canvas covers a picture of what lies beneath; the canvases there are switched off while it is open.
class UICanvases {
public:
    using Path = std::vector<std::string>;
    using CanvasSetup = Callback<void(Canvas*)>;

    UICanvases(UICamera& uiCamera, ResourcesManager& resourcesManager, TopCamera& topCamera);
    ~UICanvases();
    UICanvases(const UICanvases&) = delete;

    UICanvas* TopCanvas() const;
    UICanvas* ActiveCanvas() const;                   // the topmost modal one, else the main one
    UICanvas* GetCanvasByName(std::string_view name); // "" gives the active one, other names are tags
    UICanvas* GetCanvas(std::string_view tag);

    Task<Handle<UICanvas>> CreateCanvasWithScreenshot(CancellationToken cancellation, CanvasSetup customSetup = {});
    void RemoveCanvas(UICanvas* canvas);
    bool ModalFormIsOpened() const;
    Task<Handle<UIScreenshoter>> MakeScreenshotAsync(Handle<UICanvas> canvas, bool blur,
                                                     CancellationToken cancellation);
    Task<> MakeTopCanvasScreenshotAsync(CancellationToken cancellation, bool blur);
    void ReleaseTopCanvasScreenshoter();

    // For tutorials, which point at elements by name. A name in a path that nothing matches is skipped.
    Transform* GetParent(const UIForm* form) const;
    RectTransform* GetTransformInActiveCanvas(bool pathExact, const Path& path) const;
    static RectTransform* FindChildByPath(Transform& node, bool pathExact, const Path& path);
    RectTransform* GetTransformByNameInActiveCanvas(std::string_view formName, std::string_view name) const;
    IControllableScroll* GetScrollsInActiveCanvas(std::string_view formName, std::string_view itemName) const;
    bool IsFormActive(std::string_view formName) const;
    std::vector<RectTransform*> GetTransformsInActiveCanvas(const Path& path) const;
    static std::vector<RectTransform*> FindChildren(const Transform& node, std::string_view name);

    SceneObject* CreateForm(const ClassInfo& formType);
    Task<Handle<SceneObject>> CreateFormAsync(const ClassInfo& formType, CancellationToken cancellation);

private:
    UICanvas& InstantiateCanvas();
    void SetMainCanvasAsActive();
    void CreateTopCanvas();
    void AddCanvas();
    void EnableNextCanvas(UICanvas* canvas);
    static void ClearScreenshoterForCanvas(UICanvas& canvas);
    UIForm* FindForm(std::string_view formName, Search search) const;

    UICamera& _uiCamera;
    ResourcesManager& _resourcesManager;
    TopCamera& _topCamera;
    Handle<UICanvas> _mainCanvas, _topCanvas, _activeCanvas, _nextCanvas;
    Handle<UIScreenshoter> _topCanvasScreenshoter;
    std::vector<Handle<UICanvas>> _disabledCanvases; // those beneath the active one, the oldest first
    int32_t _canvasId = 1, _lastCanvasFrame = -1;
};

} // namespace orvanta
