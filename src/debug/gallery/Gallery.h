#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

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
    static void AddSample(std::function<bool(const SceneObject&)> fill); // false: the object is not of its class

private:
    void Show(const std::string& name);
    void StepBy(int32_t step);

    UICanvases* _canvases = nullptr;
    Handle<SceneObject> _shown;
    Handle<ZoText> _caption;
};

// Fills a form or widget in the gallery as the game would, in place of random texts. Each feature has a file of them:
//     static const GallerySample<UIFormPopup> popup([](UIFormPopup& form) { form.InitializePopup(...); });
template <class T> struct GallerySample {
    explicit GallerySample(void (*fill)(T&)) {
        Gallery::AddSample([fill](const SceneObject& object) {
            T* shown = object.GetComponent<T>();
            if (shown) fill(*shown);
            return shown != nullptr;
        });
    }
};

} // namespace orvanta
