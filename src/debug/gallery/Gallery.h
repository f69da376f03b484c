#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UICanvases;
class ZoText;

// Opens any registered form or widget by its name, filled with made-up data. Arrow keys go on to the next one.
class Gallery : public Component {
public:
    static inline std::string Shown; // its name; "" begins with the first
    ~Gallery() override;
    void Construct(UICanvases& canvases);
    void OnStart() override;
    void OnFrame() override;

    static std::vector<std::string> Names();           // of all there is to show
    static SceneObject* Make(const std::string& name); // with its template, or laid out from its fields; none: unknown
    static void FillWithSamples(SceneObject& object);
    static bool FillDialog(const SceneObject& object); // false: it is none of the dialogs of the shell

private:
    void Show(const std::string& name);
    void StepBy(int32_t step);

    UICanvases* _canvases = nullptr;
    Handle<SceneObject> _shown;
    Handle<ZoText> _caption;
};

} // namespace orvanta
