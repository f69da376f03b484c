#pragma once

#include "engine/ui/text/Text.h"

namespace orvanta {

class UIFormFirstScreen : public Component { // what is seen before the loading screen
public:
    ~UIFormFirstScreen() override;
    void Disable();
    void SetLoading(bool enabled);
    void SetProgress(bool enabled);
    void UpdateProgress(float progress); // 0 to 1

private:
    Handle<SceneObject> _loading;
    Handle<Text> _progressText;
    BOOST_DESCRIBE_CLASS(UIFormFirstScreen, (), (), (), (_loading, _progressText))
};

} // namespace orvanta
