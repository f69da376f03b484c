/*
 * Keeps the renderers that are switched on and works out once a frame which of them came into view
 * or left it. Add and Remove may run while the list is being walked; MarkSeen stamps a renderer
 * with the current frame number, and FinishFrame closes the gaps, compares the stamps and then
 * tells the components. The same object holds the picture for the screen and blends light probes
 * into one colour for a place.
 */
#include "engine/draw/DrawWorld.h"

#include "engine/base/Log.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Screen.h"

namespace orvanta {

DrawWorld::DrawWorld() : _screen(New<TargetPicture>()) {
    _screen->Settings.DepthBits = 24;
    _screen->Cleared = {0, 0, 0, 1};
}

DrawWorld& DrawWorld::Get() {
    // Components may leave it while the program ends.
    static DrawWorld& world = *new DrawWorld;
    return world;
}

// A window of 0 by 0 still gives a picture of 1 by 1. The old picture is released before its size
// or sample count changes.
TargetPicture& DrawWorld::ReadyScreen() {
    const int32_t width = std::max(Screen::Width(), 1), height = std::max(Screen::Height(), 1);
    const int32_t samples = std::max(QualitySettings::AntiAliasing, 1);
    if (_screen->Width != width || _screen->Height != height || _screen->Settings.Samples != samples) {
        _screen->Release();
        _screen->Width = width;
        _screen->Height = height;
        _screen->Settings.Samples = samples;
    }
    _screen->Create();
    return *_screen;
}

void DrawWorld::Add(Renderer& renderer) {
    if (renderer._place >= 0) return;
    renderer._place = static_cast<int32_t>(_renderers.size());
    _renderers.push_back(&renderer);
}

void DrawWorld::Remove(Renderer& renderer) {
    if (renderer._place < 0) return;
    // The slot is emptied and not erased, because the other renderers find their own slots through
    // `_place`, which only FinishFrame renumbers.
    _renderers[renderer._place] = nullptr;
    renderer._place = -1;
    if (renderer._wasSeen && !renderer.IsEnding()) _left.push_back(&renderer);
}

static void Tell(SceneObject& object, bool isSeen) {
    for (Component* component : object.GetComponents<Component>()) try {
            if (!component->IsEnding()) component->OnSeenByCamera(isSeen);
        } catch (...) {
            Log::Write(std::current_exception(), component);
        }
}

void DrawWorld::FinishFrame() {
    std::erase(_renderers, nullptr);
    Cameras.Tidy();
    Lights.Tidy();
    Trails.Tidy();
    Particles.Tidy();
    Sources.Tidy();
    for (size_t i = 0; i < _renderers.size(); ++i) {
        Renderer& renderer = *_renderers[i];
        renderer._place = static_cast<int32_t>(i);
        // Picks out changes only: in frame 7 a renderer stamped 7 that was not seen before is one,
        // and so is a seen one still stamped 6.
        if (renderer._wasSeen != (renderer._seenInFrame == _frame)) _changed.push_back(&renderer);
    }
    for (const Handle<Renderer>& renderer : _left)
        if (renderer && renderer->_place < 0 && renderer->_wasSeen) _changed.push_back(renderer);
    _left.clear();
    for (const Handle<Renderer>& renderer : _changed) renderer->_wasSeen = !renderer->_wasSeen;
    // Moves on before the handlers run, so a MarkSeen from a handler counts for the next frame.
    ++_frame;

    // Handlers make and destroy objects, also the one that is told.
    const std::vector<Handle<Renderer>> told = std::exchange(_changed, {});
    for (const Handle<Renderer>& renderer : told)
        if (renderer && !renderer->IsEnding()) Tell(renderer->GetSceneObject(), renderer->_wasSeen);
}

// The nearest four, nearer ones stronger.
Color DrawWorld::ProbeColorAt(const Vector3& place) const {
    std::array<std::pair<float, const LightProbe*>, 4> nearest;
    nearest.fill({INFINITY, nullptr});
    for (const LightProbe& probe : Probes) {
        const Vector3 way = probe.Position - place;
        const float square = Dot(way, way);
        if (square >= nearest.back().first) continue;
        nearest.back() = {square, &probe};
        // The array stays sorted by distance: a probe nearer than the fourth takes its slot and
        // moves forward.
        for (size_t i = 3; i > 0 && nearest[i].first < nearest[i - 1].first; --i) std::swap(nearest[i], nearest[i - 1]);
    }
    Color sum{0, 0, 0, 0};
    float weights = 0;
    for (const auto& [square, probe] : nearest) {
        if (!probe) break;
        // The 0.01 keeps the weight finite at the probe itself: 100 at distance 0, about 0.99 at
        // distance 1.
        const float weight = 1 / (square + 0.01f);
        sum = sum + probe->Color * weight;
        weights += weight;
    }
    if (weights == 0) return sum;
    sum = sum * (1 / weights);
    return {sum.r, sum.g, sum.b, 1};
}

} // namespace orvanta
