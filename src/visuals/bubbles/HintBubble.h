#pragma once

#include "engine/base/Describe.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Image;
class LayoutElement;
class ZoText;

class HintBubble : public Component { // a word or an icon that tells what a building waits for
public:
    ~HintBubble() override;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<ZoText> Hint;
    Handle<Image> icon;
    Handle<LayoutElement> iconLayoutElement;
    Handle<SceneObject> hintPanel, iconPanel;
    Vector2 commonIconSize{32, 32}, mineIconSize{22, 22};

    void UpdateHint(std::string_view text, std::string_view icon_name = {}, bool force = false);
    void SetIcon(std::string_view icon_name);

private:
    std::string _cashed_icon_name;

    BOOST_DESCRIBE_CLASS(HintBubble, (Component),
                         (Hint, icon, iconLayoutElement, hintPanel, iconPanel, commonIconSize, mineIconSize), (), ())
};

class HintPanel : public UiBehaviour { // A tap anywhere on it counts as one on its bubble, however long its words are.
public:
    void OnEnable() override { FitTouch(); }

protected:
    void OnRectChanged() override { FitTouch(); }

private:
    void FitTouch();
};

} // namespace orvanta
