#pragma once

#include "engine/ui/layout/GridLayoutGroup.h"
#include "engine/ui/layout/LayoutElement.h"

namespace orvanta {

class Camera;

// These small components settle what the engine's layout leaves open.

class LayoutElementPreffedSizeControlable : public LayoutElement { // It keeps its element square.
public:
    enum class LayoutElementControlType : int32_t { PreferredHeight, PreferredWidth }; // This side follows the other.
    BOOST_DESCRIBE_NESTED_ENUM(LayoutElementControlType, PreferredHeight, PreferredWidth)
    LayoutElementControlType controlType{};

protected:
    void OnRectChanged() override;

private:
    BOOST_DESCRIBE_CLASS(LayoutElementPreffedSizeControlable, (LayoutElement), (controlType), (), ())
};

class CustomGridLayout : public GridLayoutGroup { // It centres short lines, and gives a lone child a size of its own.
public:
    Vector2 singleElementSize{100, 100};
    void PlaceVertical() override;

private:
    BOOST_DESCRIBE_CLASS(CustomGridLayout, (GridLayoutGroup), (singleElementSize), (), ())
};

class ForceRebuildParentLayout : public UiBehaviour { // Its parent is laid out at once when its size changes.
protected:
    void OnRectChanged() override;

private:
    BOOST_DESCRIBE_CLASS(ForceRebuildParentLayout, (UiBehaviour), (), (), ())
};

class ScreenBorder : public Component { // When it wakes, it moves a panel back between the screen's side edges.
public:
    void OnCreate() override;
    Handle<Camera> selfCamera; // none: that of the panel's canvas
    Handle<RectTransform> target;
    float positionDiff = 0; // pixels to the right, added to either move

private:
    RectTransform& AddMarker(Vector2 corner) const;
    BOOST_DESCRIBE_CLASS(ScreenBorder, (Component), (selfCamera, target, positionDiff), (), ())
};

} // namespace orvanta
