/*
 * Connects the scene with the navigation world. The functions of NavMesh pass their work on to the
 * single NavWorld, and the components register their data or themselves there when they are
 * switched on and withdraw when switched off. A setter on a live component registers it anew, so
 * that the world takes up the change.
 */
#include "engine/world/NavMesh.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/world/NavWorld.h"

namespace orvanta {

static const Registered<NavData> registeredData;
static const Registered<NavAreas> registeredAreas;
static const Registered<NavScene> registeredScene;
static const Registered<NavObstacle> registeredObstacle;

namespace {

// What the game asks for, should the settings asset "NavAreas" be missing.
const std::vector<std::string> neededAreas{"GlobalMapNavigation", "DefaultBaseWalkable", "DefaultBaseRoad",
                                           "DefaultBaseFlying",   "ZergBaseWalkable",    "ZergBaseRoad",
                                           "ZergBaseFlying"};

const std::vector<std::string>& AreaNames() {
    const NavAreas* settings = Resources::Load<NavAreas>("NavAreas");
    return settings ? settings->Names() : neededAreas;
}

} // namespace

NavData::NavData() = default;
NavData::~NavData() = default;
NavAreas::~NavAreas() = default;

int32_t NavMesh::Add(Handle<NavData> data) {
    return NavWorld::Get().Add(data);
}
void NavMesh::Remove(int32_t instance) {
    NavWorld::Get().Remove(instance);
}

// The index becomes a bit of a 32-bit area mask, so names after the first 32 count as unknown. Of
// equal names the first is found.
int32_t NavMesh::AreaIndex(std::string_view name) {
    const std::vector<std::string>& names = AreaNames();
    size_t count = std::min<size_t>(names.size(), 32);
    auto found = std::find(names.begin(), names.begin() + count, name);
    return found == names.begin() + count ? -1 : int32_t(found - names.begin());
}

int32_t NavMesh::AgentTypeCount() {
    return 1;
}
int32_t NavMesh::AgentTypeId(int32_t index) {
    return index == 0 ? 0 : -1;
}
std::string_view NavMesh::AgentTypeName(int32_t id) {
    return id == 0 ? "Humanoid" : "";
}

// Both ends move to the nearest allowed ground, however far off within 10000 units, so the path
// may start and end elsewhere than asked. It fails when either end finds no ground or the two lie
// on different grids.
bool NavMesh::FindPath(const Vector3& from, const Vector3& to, int32_t areaMask, std::vector<Vector3>& corners) {
    corners.clear();
    constexpr float anywhere = 1e4f;
    std::optional<NavPlace> start = NavWorld::Get().Nearest(from, areaMask, anywhere);
    std::optional<NavPlace> end = NavWorld::Get().Nearest(to, areaMask, anywhere);
    return start && end && NavWorld::Get().FindPath(*start, *end, areaMask, corners);
}

NavScene::~NavScene() = default;

void NavScene::SetData(Handle<NavData> data) {
    if (_data == data) return;
    _data = data;
    // 0 means the component is off; the data is then just kept until EngineSwitched adds it.
    if (_instance == 0) return;
    NavMesh::Remove(_instance);
    _instance = NavMesh::Add(_data);
}

void NavScene::EngineSwitched(bool on) {
    // Taking back the old number first keeps a second switch-on from registering the data twice.
    if (_instance != 0) NavMesh::Remove(_instance);
    _instance = on ? NavMesh::Add(_data) : 0;
}

NavObstacle::~NavObstacle() = default;

void NavObstacle::SetRadius(float radius) {
    _radius = radius;
    Changed();
}

void NavObstacle::SetHeight(float height) {
    _height = height;
    Changed();
}

void NavObstacle::SetCarve(bool carve) {
    _carve = carve;
    Changed();
}

void NavObstacle::Changed() {
    // Switching on again replaces the entry. The world compares transform revisions and would not
    // notice a new radius or height by itself.
    if (IsActiveAndEnabled()) NavWorld::Get().SwitchObstacle(*this, true);
}

void NavObstacle::EngineSwitched(bool on) {
    NavWorld::Get().SwitchObstacle(*this, on);
}

} // namespace orvanta
