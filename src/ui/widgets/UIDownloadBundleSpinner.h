#pragma once

#include "core/tasks/Job.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ZoText;
struct DownloadStatus;

class UIDownloadBundleSpinner : public Component { // turns while something is downloaded, and says how much there is
public:
    ~UIDownloadBundleSpinner() override;
    void Show();
    void Hide();
    void UpdateCounter(const DownloadStatus& status); // never goes back

    Handle<SceneObject> Content;
    Handle<Image> Icon;
    Handle<ZoText> Counter;
    Handle<CanvasGroup> CG;
    float fadeDuration = 0.15f;

private:
    void Fade(bool in);
    static Routine FadeTo(Handle<UIDownloadBundleSpinner> self, float alpha);
    int32_t _currentPercent = 0;
    Ref<Job> _fadeJob;
    BOOST_DESCRIBE_CLASS(UIDownloadBundleSpinner, (Component), (Content, Icon, Counter, CG, fadeDuration), (), ())
};

} // namespace orvanta
