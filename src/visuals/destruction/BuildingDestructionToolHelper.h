#pragma once

#include "visuals/destruction/DestructionSettings.h"

namespace orvanta {

// Places the points of damage on a model, and shows what burns there. The model tools put it on a model for a while.
class BuildingDestructionToolHelper : public Component {
public:
    std::vector<Vector3> RayOrigins; // in the model's space, one for each point
    int32_t SelectedPointIndex = -1;

    std::span<const DestructionPoint> Points() const { return _points; }
    void ShowEffect(std::vector<DestructionPoint> points);
    void CollectData(); // takes over the origins that were moved
    void Raycast();     // from each origin towards the middle: the point sits where the model is hit
    std::optional<DestructionPoint> GetEditorPoint(const DestructionConfig::Point& point);
    void SelectPoint(const DestructionPoint& point);
    void Clear();

    void OnFrame() override;
    void OnRemoved() override { Clear(); }

private:
    std::vector<Handle<SceneObject>> _effect;
    std::vector<DestructionPoint> _points;

    BOOST_DESCRIBE_CLASS(BuildingDestructionToolHelper, (Component), (RayOrigins, SelectedPointIndex), (), ())
};

} // namespace orvanta
