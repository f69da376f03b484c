#pragma once
// Where units can go: walkable outlines, the obstacles cut out of them, and paths across.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct NavOutline { // a flat polygon
    std::string Area;
    std::vector<Vector3> Points;
};
BOOST_DESCRIBE_STRUCT(NavOutline, (), (Area, Points))

class NavGrid;

class NavData : public Object {
public:
    NavData();
    ~NavData() override;
    const std::vector<NavOutline>& Outlines() const { return _outlines; }
    void SetOutlines(std::vector<NavOutline> outlines) { _outlines = std::move(outlines); }
    const std::vector<NavOutline>& Holes() const { return _holes; }
    void SetHoles(std::vector<NavOutline> holes) { _holes = std::move(holes); }
    float AgentRadius() const { return _agentRadius; }
    void SetAgentRadius(float radius) { _agentRadius = radius; }
    void Keep(std::shared_ptr<NavGrid> grid) { _grid = std::move(grid); } // the mesh built from it, for the next scene

private:
    BOOST_DESCRIBE_CLASS(NavData, (Object), (Outlines, SetOutlines, Holes, SetHoles, AgentRadius, SetAgentRadius), (),
                         ())
    std::vector<NavOutline> _outlines, _holes;
    float _agentRadius = 0.5f;
    std::shared_ptr<NavGrid> _grid;
};

class NavAreas : public Object { // the settings asset "NavAreas": names of the areas 0 to 31, in order
public:
    ~NavAreas() override;
    const std::vector<std::string>& Names() const { return _names; }
    void SetNames(std::vector<std::string> names) { _names = std::move(names); }

private:
    BOOST_DESCRIBE_CLASS(NavAreas, (Object), (Names, SetNames), (), ())
    std::vector<std::string> _names;
};

namespace NavMesh {
int32_t Add(Handle<NavData> data); // a number for Remove, never 0
void Remove(int32_t instance);
int32_t AreaIndex(std::string_view name); // -1 when unknown
int32_t AgentTypeCount();
int32_t AgentTypeId(int32_t index);
std::string_view AgentTypeName(int32_t id);
bool FindPath(const Vector3& from, const Vector3& to, int32_t areaMask, std::vector<Vector3>& corners);
} // namespace NavMesh

class NavScene : public Component { // its data is registered while it is enabled
public:
    ~NavScene() override;
    Handle<NavData> Data() const { return _data; }
    void SetData(Handle<NavData> data);
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(NavScene, (Component), (Data, SetData), (), ())
    Handle<NavData> _data;
    int32_t _instance = 0;
};

class NavObstacle : public Component { // an upright capsule
public:
    ~NavObstacle() override;
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    float Height() const { return _height; }
    void SetHeight(float height);
    bool Carve() const { return _carve; }
    void SetCarve(bool carve);
    void EngineSwitched(bool on) override;

private:
    void Changed();

    BOOST_DESCRIBE_CLASS(NavObstacle, (Component), (Radius, SetRadius, Height, SetHeight, Carve, SetCarve), (), ())
    float _radius = 0.5f, _height = 2;
    bool _carve = true;
};

} // namespace orvanta
