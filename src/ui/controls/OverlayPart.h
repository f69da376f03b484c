#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "ui/graphics/CustomRectRawImage.h"

namespace orvanta {

class SignalBus;
class UICamera;

class OverlayImage : public CustomRectRawImage { // shows a piece of a picture over a rectangle of its own
public:
    ~OverlayImage() override;
    Rect UVRect() const { return _UVRect; }
    void SetUVRect(const Rect& value);
    Vector4 ForcedPositionAndSize; // left, bottom, right, top

protected:
    void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) override;

private:
    Rect _UVRect{0, 0, 1, 1};
};

// A panel through which one sees the piece of the modal form's background picture that lies behind it. It can reach to
// an edge of the screen, whatever the safe area.
class OverlayPart : public UiBehaviour {
public:
    enum class Side : int32_t { none = 0, left = 1, right = 2, top = 3, bottom = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(Side, none, left, right, top, bottom)

    ~OverlayPart() override;
    void Construct(UICamera& uiCamera, SignalBus& signalBus);
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnRemoved() override;

    Side side = Side::none;
    Rect OverlayRect; // on the screen, in shares of it
    bool UpdateEveryFrame() const { return _updateEveryFrame; }
    void SetUpdateEveryFrame(bool value);
    void SetImageTexture(const Handle<Texture>& texture, float width, float height);

private:
    void ScreenChanged() { _shouldFillNormalizedWidthAndHeight = true; }
    void Paused(bool) { _forceUpdate = true; }
    Task<> Stretch(int32_t times);
    void StretchOnce();
    bool ScreenCorners(Vector2& bottomLeft, Vector2& topRight) const; // pixels
    void Refresh();

    Vector2 _defaultSize, _defaultAnchoredPosition;
    UICamera* _uiCamera = nullptr;
    SignalBus* _signalBus = nullptr;
    bool _forceUpdate = true, _updateEveryFrame = true, _shouldFillNormalizedWidthAndHeight = false;
    BOOST_DESCRIBE_CLASS(OverlayPart, (UiBehaviour), (side, UpdateEveryFrame, SetUpdateEveryFrame), (), ())
};

} // namespace orvanta
