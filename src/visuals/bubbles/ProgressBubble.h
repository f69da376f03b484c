/*
 * Declares a bubble with no clock of its own: its owner passes in the finished fraction and the
 * seconds left at each update. It remembers just the full width of the bar and the last badge, to
 * avoid repeated work.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "sync/records/Badge.h"

namespace orvanta {

class Image;
class UIBadgeWidget;
class ZoText;

class ProgressBubble : public Component { // a bar with the time left, and what is being made
public:
    ~ProgressBubble() override;
    void OnRemoved() override;

    Handle<Image> ProgressSprite;
    Handle<ZoText> ProgressTime, ProgressTimeBottom;
    Handle<SceneObject> IconGroup;
    Handle<Image> Icon;
    Handle<UIBadgeWidget> Badge;

    // The part is a fraction of the full width and is not clamped here. A text that is not empty
    // replaces the formatted time.
    void UpdateProgress(float part, int32_t time_left, const Ref<orvanta::Badge>& badge = {},
                        std::string_view progressText = {});
    void SetupIcon(int32_t unitClass) { SetupIcon(std::to_string(unitClass)); }
    void SetupIcon(std::string_view iconId);
    void SwitchOffIcon();
    void SwitchOffAllIcons();
    void UpdateTimer(int32_t seconds); // the line below the bar
    static std::string GetFormattedTime(int32_t time_left);

private:
    void ShowBadge(const Ref<orvanta::Badge>& badge);

    Ref<orvanta::Badge> _lastBadge;
    // Empty until the first UpdateProgress.
    std::optional<float> progress_sprite_initial_width;

    BOOST_DESCRIBE_CLASS(ProgressBubble, (Component),
                         (ProgressSprite, ProgressTime, ProgressTimeBottom, IconGroup, Icon, Badge), (), ())
};

} // namespace orvanta
