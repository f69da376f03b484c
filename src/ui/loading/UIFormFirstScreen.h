#pragma once

#include "engine/ui/text/Text.h"

namespace orvanta {

class UIFormFirstScreen : public Component {
public:
    ~UIFormFirstScreen() override;
    void Disable();
    void SetLoading(bool enabled);
    void SetProgress(bool enabled);
    // The progress runs from 0 to 1.
    void UpdateProgress(float progress);

private:
    Handle<SceneObject> _loading;
    Handle<Text> _progressText;
    BOOST_DESCRIBE_CLASS(UIFormFirstScreen, (), (), (), (_loading, _progressText))
};

} // namespace orvanta
