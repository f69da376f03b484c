#pragma once

#include "engine/scene/Transform.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

class Camera;

// The anchors span a reference area in the parent's rectangle. Size = that area's size + SizeDelta; AnchoredPosition is
// the pivot's place, measured from the point of the area at the same shares as the pivot. All values, the local and the
// world position agree at once after a write to any of them.
class RectTransform : public Transform {
public:
    RectTransform();
    ~RectTransform() override;

    Vector2 AnchorMin() const { return _anchorMin; } // shares of the parent's rectangle
    void SetAnchorMin(Vector2 share);
    Vector2 AnchorMax() const { return _anchorMax; }
    void SetAnchorMax(Vector2 share);
    Vector2 Pivot() const { return _pivot; } // shares of the own rectangle
    void SetPivot(Vector2 share);
    Vector2 AnchoredPosition() const { return _anchored; }
    void SetAnchoredPosition(Vector2 value);
    Vector3 AnchoredPosition3D() const;
    void SetAnchoredPosition3D(Vector3 value);
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 value);
    Vector2 OffsetMin() const; // left, bottom
    void SetOffsetMin(Vector2 value);
    Vector2 OffsetMax() const; // right, top
    void SetOffsetMax(Vector2 value);

    Rect LocalRect() const;              // in its own space, the pivot at (0, 0)
    void SetSize(Axis axis, float size); // keeps the anchors
    void SetInsetAndSize(Edge edge, float inset, float size);
    void GetWorldCorners(std::span<Vector3, 4> corners) const; // bottom left, top left, top right, bottom right

    // A null camera means the one that draws the canvas above. False: no such point.
    bool Contains(Vector2 screenPoint, const Camera* camera = nullptr) const;
    bool ScreenToLocal(Vector2 screenPoint, const Camera* camera, Vector2& local) const;
    bool ScreenToWorld(Vector2 screenPoint, const Camera* camera, Vector3& world) const;

    static RectTransform& AddTo(SceneObject& object); // the one it has, or its transform turned into one

    static constexpr std::string_view OtherFieldNames[] = {"LocalPosition", "AnchoredPosition", "OffsetMin",
                                                           "OffsetMax"};

    // For this folder.
    struct Parts { // active and enabled ones, as they stand on the object
        std::vector<UiBehaviour*> All;
        Canvas* Sheet = nullptr;
        CanvasGroup* Group = nullptr;
        Graphic* Drawn = nullptr;
        Mask* Shape = nullptr;
        RectMask* Clip = nullptr;
        std::vector<ILayoutSize*> Sizes;
        std::vector<ILayoutPlacer*> Placers;
        bool PlacesChildren = false, FollowsParent = false;
        bool IsSheetOff = false; // its canvas is disabled
    };
    const Parts& GetParts() const;
    void PartsChanged();
    static RectTransform* Of(const Transform* transform);   // none when that is a plain one, or none
    static Canvas* CanvasAbove(const Transform* transform); // the nearest enabled one, this object's included
    static const Camera* CameraAbove(const Transform* transform);
    void Drive(Vector2 size); // a canvas sets its own size; its anchors are not asked
    void Release();
    void EngineSwitched(bool on) override;

protected:
    void OnPlaceWritten() override;
    void OnParentChanged() override;
    void OnChildrenChanged() override;

private:
    friend class LayoutMarks;
    friend class RectReports;
    Rect ParentRect() const;
    Vector2 Reference(const Rect& parent) const; // where an anchored position of (0, 0) lies in the parent
    void Fit();                                  // own size and place, then those of the children if it matters to them
    void FitChildren();
    void Written(); // Fit, and the reports that it led to

    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vector2 _anchored, _sizeDelta{100, 100}, _size{100, 100};
    std::optional<Vector2> _reported; // the size that the behaviours heard of last
    bool _isDriven = false, _isInReports = false, _isMarked = false;
    mutable bool _partsKnown = false;
    mutable Parts _parts;
};
BOOST_DESCRIBE_STRUCT(RectTransform, (Transform),
                      (AnchorMin, SetAnchorMin, AnchorMax, SetAnchorMax, Pivot, SetPivot, SizeDelta, SetSizeDelta,
                       AnchoredPosition, SetAnchoredPosition, AnchoredPosition3D, SetAnchoredPosition3D, OffsetMin,
                       SetOffsetMin, OffsetMax, SetOffsetMax))

// While one lives, a changed size is noted and not reported: layout passes report when they are done.
class RectReports {
public:
    RectReports() { ++_held; }
    ~RectReports() { --_held; }
    RectReports(const RectReports&) = delete;
    static void Add(RectTransform& rectangle);
    static void Send();
    static bool ArePending();
    static std::string LastTold(); // the element that the last report was about, for warnings

private:
    inline static int32_t _held = 0;
};

} // namespace orvanta
