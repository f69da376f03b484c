#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

enum class CanvasSpace : int32_t { Camera = 0, World = 1 };
BOOST_DESCRIBE_ENUM(CanvasSpace, Camera, World)

// A sheet for flat elements. One in camera space stands 100 units in front of its camera and fills its view; one in the
// world keeps the place it is given. A canvas below another one belongs to the outer one's camera and scale.
class Canvas : public UiBehaviour, public DrawSource {
public:
    Canvas();
    ~Canvas() override;

    CanvasSpace Space() const { return _space; }
    void SetSpace(CanvasSpace value);
    Handle<Camera> WorldCamera() const { return _camera; }
    void SetWorldCamera(const Handle<Camera>& camera);
    int32_t SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int32_t value);
    float ReferencePixelsPerUnit() const { return _referencePixelsPerUnit; }
    void SetReferencePixelsPerUnit(float value);
    float ScaleFactor() const; // screen pixels in one canvas unit
    Canvas& Root();            // the outermost canvas above, or this one

    static void LayOutAll();               // finishes every pending layout inside the call
    void Prepare(Camera& camera) override; // before any render of that camera
    void Collect(const Camera* camera, DrawList& into) override;

    // For this folder.
    inline static bool MeshesWithoutDevice = false; // benchmarks, and tests that look at meshes
    CanvasTree& Tree() const { return *_tree; }
    void FillView(); // place and size of a camera canvas as its camera stands now
    static void FillViews();
    Camera* Viewer() const;                                  // the camera that draws it, if that is on
    static std::vector<Canvas*> Roots(const Camera& camera); // those it draws, back to front
    void EngineSwitched(bool on) override;

private:
    bool IsDrawnBy(const Camera& camera) const;
    float DistanceFrom(const Camera& camera) const;
    bool IsBehind(const Canvas& other, const Camera& camera) const;

    CanvasSpace _space = CanvasSpace::Camera;
    Handle<Camera> _camera;
    int32_t _sortingOrder = 0;
    float _referencePixelsPerUnit = 100;
    std::unique_ptr<CanvasTree> _tree;
};
BOOST_DESCRIBE_STRUCT(Canvas, (UiBehaviour),
                      (Space, SetSpace, WorldCamera, SetWorldCamera, SortingOrder, SetSortingOrder,
                       ReferencePixelsPerUnit, SetReferencePixelsPerUnit))

} // namespace orvanta
